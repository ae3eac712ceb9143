/**
 * All events of the client. A listener must be added to the dispatcher that sends the event: the global dispatcher
 * (`facade.dispatcher`), or a model in `gameData`. `EventData` declares what an event carries. The codes are used only
 * within the client.
 */
export const EventNames = {
  // Events of the whole client, sent by the global dispatcher. The scroll view itself sends `UI_scrollView_scroll`
  global_triggerNext: 100002, // the triggers that wait can go on
  global_reconnect: 100003,
  global_panelClose: 100004,
  global_hourUpdate: 100005,
  global_dayUpdate: 100006,
  global_controllPadReset: 100007, // the player has released the virtual pad
  global_socketClose: 100008,
  global_sdkLoginSuccess: 100009,
  UI_scrollView_scroll: 100501,

  // Events of the login, sent by `accountInfo`. The global dispatcher sends the last two
  start_roleListUpdate: 101001,
  start_clearAllView: 101002, // the login panels close
  start_selectServer: 101003,
  start_restart: 101004, // back to the login screen

  // Events of tasks, items, mail, friends and ranks, and requests to open panels. The models of tasks, items, mail,
  // friends and ranks send what has changed in them. The global dispatcher sends the rest
  common_taskStateUpdate: 102001,
  common_taskCountUpdate: 102002,
  common_taskSubmit: 102003,
  common_taskAccept: 102004,
  common_taskDelete: 102005,
  common_itemListUpdate: 102020,
  common_itemInfoUpdate: 102021,
  common_itemInfoDelete: 102022,
  common_itemCountUpdate: 102023,
  common_testerItemUpdate: 102024, // the items in the bags were counted again
  common_equipQualityUp: 102025,
  common_mailReadUpdate: 102040,
  common_mailFetchUpdate: 102041,
  common_mailListUpdate: 102042,
  common_mailDelete: 102043,
  common_friendListUpdate: 102060,
  common_friendStateUpdate: 102061,
  common_friendInfoUpdate: 102062,
  common_rankInfoUpdate: 102063,
  common_friendTJCountUpdate: 102064, // recommended friends: how many may still be added today
  commom_friendTJListUpdate: 102065, // recommended friends
  common_friendSelectItem: 102066, // opens the chat with a friend
  common_addFriend: 102067,
  common_deleteFriend: 102068,
  common_friendResponseUpdate: 102069,
  common_showFollowPanel: 102070, // the player has entered a map, whose follow panel opens
  common_closeOtherPanel: 102080, // the map changes, so panels and tips close
  common_showNumberPanel: 102081,
  common_rankJiazuWarUpdate: 102082, // club war
  common_showTeamPanel: 102083,
  common_hideTeamPanel: 102084,
  common_rankDoushenRankUpdate: 102085, // duels
  common_rankDoushenInfoUpdate: 102086, // the player's state in the duels
  common_rankWushenRankUpdate: 102087, // war of gods
  common_showChatPanel: 102088,
  common_rankCopyUpdate: 102089, // demon tower
  common_hideChatPanel: 102090,
  common_changeTabIndex: 102500,
  common_clearAllData: 102501, // logout
  common_taskClubAndDailyUpdate: 102502, // the last club or ring task of the day is done
  common_showLianzhanView: 102503, // a kill streak
  common_rankLuanDou2RankUpdate: 102504, // melee
  war_luanDou2_info: 102505, // melee
  common_rankWarOfKingsRankUpdate: 102506,
  common_doushenCountUpdate: 102507, // the player has fought a duel

  // Events of players and other objects, sent by the model that has changed. The global dispatcher sends
  // `playerInfo_selfInfo` and `playerInfo_afkChange`
  playerInfo_selfInfo: 103000, // the player's own data has arrived
  playerInfo_levelUpdate: 103001,
  playerInfo_vipUpdate: 103002,
  playerInfo_move: 103004,
  playerInfo_dir: 103005,
  playerInfo_select: 103006,
  playerInfo_styleReload: 103007,
  playerInfo_stateUpdate: 103008, // the state that the server sends: fighting, dead
  playerInfo_addBuff: 103009,
  playerInfo_removeBuff: 103010,
  playerInfo_updateBuff: 103011,
  playerInfo_hpUpdate: 103012,
  playerInfo_nick: 103013, // the player's name
  playerInfo_updateTitle: 103014, // the player wears another title
  playerInfo_addTitle: 103015,
  playerInfo_removeTitle: 103016,
  playerInfo_expUpdate: 103017,
  playerInfo_moneyUpdate: 103018,
  playerInfo_collect: 103019,
  playerInfo_skillCD: 103020,
  playerInfo_addSkill: 103021,
  playerInfo_skillUpdate: 103022,
  playerInfo_removeSkill: 103023,
  playerInfo_clientStateUpdate: 103024, // whether the character attacks or fights automatically
  playerInfo_modeUpdate: 103025,
  playerInfo_dispose: 103026,
  playerInfo_skillListUpdate: 103027,
  playerInfo_xianweiUpdate: 103028, // immortal rank
  playerInfo_combatUpdate: 103029,
  playerInfo_club: 103030,
  playerInfo_titleChange: 103031, // the title over a character
  playerInfo_nameChange: 103032, // the name over an object on the map
  playerInfo_skillStateChange: 103033, // the player has picked up or lost the crystal of the club war
  playerInfo_afkChange: 103034,

  // Events of the scene. The scene's model, its lists and the objects in them send what has changed in them. The global
  // dispatcher sends the rest
  sceneInfo_addNpc: 104001,
  sceneInfo_removeNpc: 104002,
  sceneInfo_walkComplete: 104003,
  sceneInfo_walkStart: 104004,
  sceneInfo_mapData: 104005,
  sceneInfo_selfInfo: 104006, // the player's character is on the map
  sceneInfo_addPlayer: 104007,
  sceneInfo_removePlayer: 104008,
  sceneInfo_selectChange: 104009,
  sceneInfo_monsterDead: 104010,
  sceneInfo_addMonster: 104011,
  sceneInfo_removeMonster: 104012,
  sceneInfo_addDrop: 104013,
  sceneInfo_removeDrop: 104014,
  sceneInfo_addCollect: 104015,
  sceneInfo_removeCollect: 104016,
  sceneInfo_addGate: 104017,
  sceneInfo_removeGate: 104018,
  sceneInfo_addPet: 104019,
  sceneInfo_removePet: 104020,
  sceneInfo_npcState: 104021, // the mark for tasks over an NPC
  sceneInfo_defaultSkillClick: 104022, // the player delivers the crystal of the club war
  sceneInfo_afkUpdate: 104023,
  sceneInfo_sendSkillOnce: 104024,
  sceneInfo_petUpdate: 104025,
  sceneInfo_selectAttackTarget: 104026, // the player asks for another target
  sceneInfo_chenZhuUpdate: 104027, // the statue of the city king

  // Events of counters and daily limits, sent by `statInfo`. The purchase counter of a shop item sends
  // `stat_shopItem_update`
  stat_online_update: 105001,
  stat_shopItem_update: 105002,
  stat_shopList_update: 105003,
  stat_copyStat_update: 105004,
  stat_copyEnter_update: 105005,
  stat_copyReset_update: 105006,
  stat_copyMission_update: 105007,

  // Events of the main menu, sent by the global dispatcher. The lists of mail and of icons send their own events
  mainmenu_foldBtn: 106001,
  mainmenu_mailBtn: 106002,
  mainmenu_exitBtn: 106003,
  mainmenu_fightMode: 106004,
  mainmenu_actIconUpdate: 106005, // icons of offers
  mainmenu_timeIconUpdate: 106006, // an icon of a timed event
  mainmenu_timeIconRemove: 106008,
  mainmenu_headClick: 106009,
  mainmenu_exitTimeUpdate: 106010,
  mainmenu_coverUpdate: 106011, // a window covers the menu, or no longer does

  // Events of the player's club, sent by `clubInfo`. The list of clubs and the model of the copy with the club's boss
  // send their own events
  club_list_update: 107001,
  club_info_update: 107002,
  club_memberList_update: 107003,
  club_myData_update: 107004,
  club_applyList_update: 107005,
  club_xinfaInfo_update: 107006, // club skills
  club_godTreeInfo_update: 107007,
  club_RequteInfo: 107008, // the clubs to which the player has applied
  club_join: 107009,
  club_leave: 107010,
  club_expeditionBossHp: 107011,
  club_expeditionHurtInfo: 107012,
  club_bossInfoUpdate: 107013,
  club_bossRankDamageUpdate: 107014,
  club_memberList_update_Kick: 107015,
  club_memberList_update_jobUpdate: 107016,

  // Events of the chat, sent by the global dispatcher. `chatInfo` sends the events for new messages
  chat_read: 108001,
  chat_addItem: 108002,
  chat_unreadCountReset: 108003,

  // Events of daily activities, sent by `activityInfo`, and of outfits, sent by `fashionInfo`
  activity_infoUpdate: 109001,
  activity_awardUpdate: 109002,
  activity_totalActivityUpdate: 109003,
  fashion_infoUpdate: 109501,
  fashion_hauxingUpdate: 109502, // another outfit is worn

  // Events of copies, sent by the global dispatcher. The model of a copy sends what changes while the player is in it.
  // `copyInfo` sends `copy_awardStateUpdate` and `copy_sweepComplate`
  copy_monsterUpdate: 110001,
  copy_waveUpdate: 110002,
  copy_timeUpdate: 110003,
  copy_showComplatePanel: 110005,
  copy_exit: 110006,
  copy_awardStateUpdate: 110007,
  copy_starUpdate: 110008,
  copy_teamUpdate: 110009,
  copy_npcHpUpdate: 110010, // the hit points of the NPC in the guard copy
  copy_sweepComplate: 110011,
  copy_finish: 110012,
  copy_reset: 110013, // the resets and paid fights that are left
  copy_enterRefused: 110014,

  // Events of companions, sent by the list of companions or by the companion that has changed. The global dispatcher
  // sends `advance_infoUpdate`
  advance_infoUpdate: 111001,
  advance_useStarUpdate: 111002,
  advance_equipUpdate: 111003,
  advance_danUpdate: 111004, // pills
  advance_soulUpdate: 111005,
  adavnce_propertyUpdate: 111006,

  // Events of god weapons and equipment, sent by `furnaceInfo`. The list of items sends `weapon_strengthResult`,
  // and the global dispatcher sends `weapon_showXiLianPanel`
  weapon_godInfoUpdate: 112001,
  weapon_strengthResult: 112011,
  weapon_soulInfoUpdate: 112021,
  weapon_stoneInfoUpdate: 112022, // gems
  weapon_showXiLianPanel: 112023, // re-rolling
  weapon_xilianResult: 112024, // re-rolling
  weapon_potInfoUpdate: 112025, // furnace

  // Triggers send these events to make the player's character walk somewhere. They use the global dispatcher
  trigger_walkToNpc: 113001,
  trigger_walkToMonster: 113002,
  trigger_walkToCollect: 113003,
  trigger_flyToMap: 113004,
  trigger_walkStop: 113005,
  trigger_walkToPoint: 113006,

  // Events of bosses, sent by `bossItemList`. The model of a copy announces the damage to its world boss
  worldBoss_hurtUpdate: 114000,
  worldBoss_stateUpdate: 114001,
  godBoss_infoUpdate: 114002, // divine generals
  personBoss_infoUpdate: 114003,
  godBoss_restinfoUpdate: 114004, // divine generals
  worldBossSelf_hurtUpdate: 114005,
  xuanshang_infoUpdate: 114006, // bounties

  // News of timed events, sent by the model of each. The global dispatcher sends requests to open their panels
  war_daluandou_info: 115000,
  war_daluandou_rank: 115001,
  war_showWushenMatchPanel: 115002,
  war_wushen_info: 115003,
  war_jiazu_signUpdate: 115004,
  war_jiazu_infoUpdate: 115005,
  war_jiazu_guwuUpdate: 115006, // encouragements
  war_jiazu_collectUpdate: 115007, // the crystal
  war_jiazu_pointUpdate: 115008,
  war_doushen_result: 115009, // a duel
  war_cifu_state: 115010, // a blessing begins or ends
  war_cifu_get: 115011, // the player has received a blessing
  war_zhuoyao_info: 115012,
  war_zhuoyao_monsterTime: 115013,
  war_xunbao_info: 115014,
  war_showXunBaoMatchPanel: 115015,
  war_showZhuoYaoMatchPanel: 115016,
  war_showTGHJMatchPanel: 115017,
  war_tghj_info: 115018,
  war_tghj_boxComplete: 115019,
  war_tghj_boxTrans: 115020, // a draw from a box
  war_tghj_nextFloor: 115021,
  war_wushen_enterCount: 115022,
  war_clubBoss_shiLianInfo: 115023,
  war_clubBoss_shiLianSelfInfo: 115024,
  war_tgps_info: 115025,
  war_tgps_award: 115026,
  war_showWOKMatchPanel: 115031,
  war_showLieMoMatchPanel: 115032,
  war_wushen_rankInfo: 115033,
  war_wushen_hurtInfo: 115034,
  self_hurtUpdate: 115035, // people's boss: the player's damage
  rankHurtUpdate: 115036, // people's boss: the ranking

  // Events of welfare rewards, sent by `welfareInfo`. The global dispatcher sends requests to open panels
  welfare_weekSignUpdate: 116001,
  welfare_MonthCardUpdate: 116002,
  welfare_ResRecoverUpdate: 116003, // missed rewards
  welfare_ZhuanShuUpdate: 116004, // gift packs
  welfare_ZhuanShuShowBuyView: 116005, // a gift pack
  luckyTreasure_infoUpdate: 116006,
  luckyTreasure_pickUpdate: 116007,
  open_luckyTreasurePanel: 116008,
  open_xianweiTipsPanel: 116009, // immortal rank
  warPlacePanel: 116500, // the battlefield

  // Events of teams and requests to open panels, sent by the global dispatcher. VIP, gifts and the events for new
  // servers each have a model that sends its own events
  team_quit: 117002,
  team_update: 117003,
  vip_awardUpdate: 118001,
  returnGiftInfo: 119001, // gifts for a player who returns after a long absence
  kuozhanUpdate: 119002, // extension packs
  playerInfo_openTemplate: 121001, // the running events of a new server have changed
  playerInfo_loginGiftInfo_Update: 121002,
  playerInfo_selfInfo_Update: 121003, // the claimed rewards of these events
  playerInfo_waiXingChongJie: 121004, // appearance rush
  playerInfo_feiXianInfo_Update: 122001, // goals of the first week
  tuJian_awardUpdate: 123001, // atlas
  welcome_awardPanel: 124001,
  guide_npcTalkView: 124002,
  timing_active_jumpTo: 124003, // opens the calendar at an event
  open_xianWeiUpLevelPanel: 124004,
  open_guideRiderPanel: 124005, // the first mount
  open_onlineAwardPanel: 125001,

  // Steps of the novice guide, sent by the global dispatcher
  guide_strength: 130001,
  guide_enterXiuXianCopy: 130002,
  guide_enterCaiLiaoCopy: 130003,
  guide_advanceUp: 130004, // upgrade a companion
  guide_wuHunLevelUp: 130005,
  guide_challengePersonBoss: 130006,
  guide_equipRiderEquip: 130007, // equip the mount
  guide_openRiderEquip: 130008, // open the mount's equipment
  guide_openEquipBag: 130009,
  guide_clickXiLianBtn: 130010, // re-roll a property
  guide_confirmXiLianPro: 130011, // accept the new property
  guide_closeXiLianPanel: 130012,
  guide_confirmXiLianAgain: 130013,
  guide_doTask: 130014,

  // Events of other players' profiles and of the settings, sent by the global dispatcher
  look_InfoReturn: 140001, // the profile of another player has arrived
  setting_showPlayerChange: 150001,
  setting_tongzhiChange: 150003, // notifications of the phone

  // Events of marriage and brotherhood, sent by `marryOathInfo`. The global dispatcher sends `marry_chooseFriend`
  marry_infoUpdate: 155001,
  marry_chooseFriend: 155002,
  oath_infoUpdate: 155005,
  oath_brotherInfoUpdate: 155006,

  // Events of the home, the daily payments and the club treasures, sent by the model of each. The global dispatcher
  // sends `closeFamilyTreasuresPanel`
  home_infoUpdate: 156001,
  home_friendInfoUpdate: 156002,
  home_LianDanReward: 156003, // alchemy
  dailyRechargeInfoUpdate: 156501,
  familyTreasuresListUpdate: 156601,
  myFamilyTreasuresListUpdate: 156602,
  familyTreasuresHelpListUpdate: 156603,
  familyTreasuresPopUpdate: 156604, // red dots
  closeFamilyTreasuresPanel: 156605,

  // Events of the demon hunt and the holiday, sent by the model of each
  leiMo_infoUpdate: 157101,
  leiMo_expUpdate: 157102,
  holiday_signInfoUpdate: 157201,

  // Events of reminders and of the drop-down list, sent by the global dispatcher
  global_comboBox: 199998,
  common_popData: 199999, // a reminder has changed

  // Requests to open or close panels, sent by the global dispatcher
  panel_open_payPanel: 200001,
  panel_open_awardPanel: 200002,
  panel_close_awardPanel: 200003,
  panel_open_dailyFirst: 200004,
  panel_open_waiXingChongJie: 200005,

  // Events of the fighting assistant, sent by the global dispatcher
  assis_cifu: 300000, // blessings
} as const
