/*
 * Lists the enumerators of the game's shared enums for the reflection layer, which can then
 * connect a value with its name. The enums themselves come from the headers included here, and
 * this is the one place that spells out their names again, so the two must be kept in step. Those
 * in the Defines namespace are given with it, while a few, such as StadiumTags and MatchResult,
 * are global. StadiumTags is also opened for names that are added to the listed ones. No function
 * here is called by others: including the headers alone doesn't bring in these lists, so this file
 * has to be part of the program.
 */
#include "core/defines/CameraDefines.h"
#include "core/defines/LookDefines.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "core/defines/SceneDefines.h"
#include "core/defines/ScreenDefines.h"
#include "core/defines/StoreDefines.h"

#include "engine/reflection/AddedNames.h"
#include "engine/reflection/Reflect.h"

// Does its work in its constructor, during static initialisation, and isn't used again. The text
// must equal the name of the enum in its REFLECT_ENUM below; it is a plain string, so the compiler
// won't notice if the enum is renamed and this isn't. Objects in one file are built from top to
// bottom, so keep it above that list. Between files the order isn't fixed, so static initialisers
// elsewhere mustn't count on it.
static const OpenForNames s_OpenStadiums("StadiumTags");

// Holds for all lists below: a name must be spelled as its enumerator, ASSOSCIATES and kInida
// included. Names repeat between enums, such as NETS in GameMode and SceneID, so a name means
// something only together with its enum. Ranges differ too: STYLE_23 exists for FaceStyle and
// BeardStyle, but HairStyle ends at STYLE_22. Markers such as Max, COUNT, TOTAL and ITEM_SIZE are
// listed like real values, so skip them when offering choices. TOURNAMENT_SIZE isn't last: 19
// names stand before it and more follow, so it doesn't bound the whole enum.
REFLECT_ENUM(Defines::GameMode, QUICK_MATCH, NETS, TOURNAMENT, SUPER_OVER, QUIZ, CHALLENGE_MODE, LEGEND_MODE, EVENT_MODE,
             SEASON_MODE)
REFLECT_ENUM(Defines::MatchType, NORMAL, TEST_MATCH, MULTIPLAYER, RANKED_MULTIPLAYER, FRIENDLY, FRIENDLY_PREMIUM,
             WORLDCUP_EVENT, COOP, _2PVS2P, RANKED_ULTIMATE_TEAM, RANKED_PREMIER_LEAGUE, RANKED_PRO_TEAM)
REFLECT_ENUM(Defines::TossResult, kNone, kUserWonTheTossAndAwaitingChoice, kUserWonTheTossAndDecidedToBat,
             kUserWonTheTossAndDecidedToBowl, kOpponentWonTheTossAndDecidedToBat, kOpponentWonTheTossAndDecidedToBowl,
             kOpponentWonTheTossAndAwaitingChoice)
REFLECT_ENUM(Defines::ScoreEvent, kBallFaced, kScored1, kScored2, kScored3, kScored4, kScored5, kScored6)
REFLECT_ENUM(Defines::TeamType, None, International, Legendary, PremierLeague, RANKED, Max)
REFLECT_ENUM(Defines::PlayerType, NONE, BATSMAN, BOWLER, FIELDER, KEEPER)
REFLECT_ENUM(Defines::AIShotPickCase, Defence, Medium, Hard, Loft, Best)
REFLECT_ENUM(Defines::FieldingRegion, Angle_0_45, Angle_45_90, Angle_90_135, Angle_135_180, Angle_180_225, Angle_225_270,
             Angle_270_315, Angle_315_360)
REFLECT_ENUM(Defines::PlayerBasedObjectives, None, Runs, Balls, Overs, Fours, Sixes, Wickets)
REFLECT_ENUM(Defines::TeamBasedObjectives, None, Runs, Balls, Fours, Sixes, Wickets, PartnershipRuns, PartnershipBalls,
             loseWicketsLimit)
REFLECT_ENUM(Defines::PlayerGoalType, Match_Goal, Milestone_Goal, Tournament_Goal, Game_Goal_Size)
REFLECT_ENUM(Defines::TournamentUnlockSequence, NONE, NETS, QUICK_MATCH, ASSOSCIATES, CRUSADE, U19_WORLDCUP, SUPER_OVER,
             AUSSIE_T20, MASTERS_CUP, CHAMPIONS_CUP, WORLD_CUP, QzPL, AUCTION, BANGLADESH_SUPER_LEAGUE, ASIA_CUP,
             PAKISTAN_PREMIER_LEAGUE, TRI_SERIES, ENGLISH_BASH, WEST_INDIES_LEAGUE, TOURNAMENT_SIZE, QUIZ, COD, ROAD_T20_WC,
             CHALLENGE, CHAMPIONS_LEAGUE, MULTIPLAYER, PREMIER_LEAGUE, ROAD_QzPL, PREMIER, TEST_MATCH, ENGLISH_T20, T20_SLAM_SA,
             PSL, TOUR)
REFLECT_ENUM(Defines::CameraType, BowlingView, BowlingView1, FieldingView_Straight, FieldingView_Left, FieldingView_Right,
             FieldingView_Back, RecieveAtStumps)
REFLECT_ENUM(Defines::ReplayCameraType, None, ReplayCam, StumpCamBatting, StumpCamBowling, GoProCam, SpiderCam, LongOff,
             WideMidWicket, SideOnPoint, OskarelCam, MidPitch, GoProCam_Bowler, DRS_BowlerView, DRS_BatsmanView, BallCam,
             ReplayCamThirdUmpireBowlerEnd, BowlingViewWithAnim, FieldViewStraight, FieldViewRight, FieldViewLeft,
             FieldViewBack, FieldThrowCam, FieldStumpView, StumpingCamera1, StumpingCamera2, ReplayCamThirdUmpireKeeperEnd,
             StadiumEntryCamera, BattingCamera, MidPitch_Edge, NetsCam, BowlerMiniScreen, FillupCams, TransformBased,
             BowlingViewFromKeeper, CollectionCameraAtWK, FieldViewCamera_Q1, FieldViewCamera_Q2, FieldViewCamera_Q3,
             FieldViewCamera_Q4, FieldViewCamera_90_Degree, FieldViewCamera_180_Degree, FieldViewCamera_270_Degree,
             FieldViewCamera_360_Degree, FieldViewCamera_180_Degree_BehindWicket_Loft_Perfect,
             FieldViewCamera_180_Degree_FrontWicket_Loft_perfect, FieldViewCamera_180_Degree_Loft_perfect,
             FieldViewCamera_Q3_Loft, FieldViewCamera_Q2_Loft, FieldViewCamera_90_Degree_Loft, FieldViewCamera_270_Degree_Loft,
             FieldViewCamera_180_Degree_Loft, FieldViewCamera_Q2_InnerCircle, FieldViewCamera_Q3_InnerCircle,
             FieldViewCamera_90_Degree_InnerCircle, FieldViewCamera_270_Degree_InnerCircle, FieldViewCamera_Q1_Loft,
             FieldViewCamera_Q4_Loft, FieldViewCamera_360_Degree_Loft, FieldViewCamera_360_Degree_BehindWicket_Loft_Perfect,
             FieldViewCamera_360_Degree_FrontWicket_Loft_perfect, FieldingCamera_FieldViewCamera_Umpire,
             FieldViewCamera_90_Degree_Loft_Procam, FieldViewCamera_270_Degree_Loft_Procam, OskarelCam_Q3, OskarelCam_Q4,
             KeeperViewOskarelCam, ShortFineLeg, ShortThirdMan, SideMidPitchLeg, SideMidPitchOff)
REFLECT_ENUM(Defines::SceneID, MAIN_MENU, GAMEPLAY, NETS, UI_TEAMSELECTION, UI_TOURNAMENT_MENU, UI_STATISTIC, LOGIN_SCREEN,
             UI_MATCHREWARD, UI_MULTIPLAYER_HOME, UI_RANKEDMULTIPLAYER_MENU, UI_MULTIPLAYER_MENU, UI_WC19_ROUNDTABLE,
             UI_WC19_UK_VIEW, WC19_PREMATCHCONF, AUCTION_SCENE, QUIZ, UI_CHALLENGE_MODE, KV_STADIUM_MERROWIND,
             KV_STADIUM_SOUTHAFRICA, KV_STADIUM_SHARJAH, KV_STADIUM_NEWZEALAND, KV_STADIUM_EDENGARDENS, KV_STADIUM_BARBADOS,
             KV_STADIUM_LORDS, MUSEUM, AccountLinkScene)
REFLECT_ENUM(Defines::UIScreens, kNone, kTeamSelection, kMatchSetting, kSquadSelection, kSquadLoading, kToss)
REFLECT_ENUM(Defines::BottomTextSequence, eNONE, eHome, eLegendaryMode, eTournament, eCoins, eGems, eEnergy, eTickets,
             eFreePreizes, ePacks, eDailyDeals, eOfferBtn, buffs, KitItems, ePvp, eSeries, eEventMode, eCricketerCards, eStore,
             eCustom, eOfflineMode, eWhatsHot, eUnlocked, eTrophyCollection, eDomestic, eInternational, eInfo, eLevelUpRewards,
             leagueStats, multiplayer, jerseys, leaerboards, seasonPass, multiplayerTournament, _1vs1, swipe, batting, bowling,
             fielding, ePractice, eTest, support)
REFLECT_ENUM(Defines::BottombarSet, None, Generic, Store, Tournament, PlayerProfile, leaderBoard, multiplayer, _1vs1, HelpView)
REFLECT_ENUM(Defines::UINavigationType, kNone, kBtnNext, kBtnBack, kBtnBackAndNext, kTapToContinue)
REFLECT_ENUM(Defines::FTUEType, eNone, eRankedTeam_DefaultRankedInfo, eRankedTeam_RankedXPInfo, eRankedTeam_PremierLeagueInfo,
             eRankedTeam_PremierGoldPack, eRankedTeam_ProCardIntro_1, eRankedTeam_ProCardIntro_2, eRankedTeam_SpinTheWheel,
             eRankedTeam_ProModeButton, eRankedTeam_PointsOnCardsPack, eRankedTeam_CreditsInfo, eRankedTeam_TeamComposition,
             eRankedTeam_AssignCaptain, eRankedTeam_ModeButton, eRankedTeam_HirePlayer)
REFLECT_ENUM(Defines::FTUE_LOCALISATIONKEYS, FTUE_Legend_MainMenu, FTUE_Legend_Campaign_Popup, FTUE_Legend_Campaign,
             FTUE_Legend_MatchItem, FTUE_Multiplayer_MainMenu, FTUE_Multiplayer_WelcomeScreen, FTUE_Multiplayer_StarterPack,
             FTUE_Multiplayer_CreateTeam, FTUE_Multiplayer_ChooseLogo, FTUE_Multiplayer_ChooseKit,
             FTUE_Multiplayer_GoToTeamManagement, FTUE_Multiplayer_TeamManagement_Rules,
             FTUE_Multiplayer_TeamManagement_PlayerInfo, FTUE_Multiplayer_TeamManagement_PlayerInfo_OK,
             FTUE_Multiplayer_TeamManagement_AddPLayer, FTUE_Multiplayer_TeamManagement_RemovePlayer,
             FTUE_Multiplayer_TeamManagement_AutoSelect, FTUE_Multiplayer_TeamManagement_SelectPlayerToAddRemoveCaptain,
             FTUE_Multiplayer_TeamManagement_AddRemoveCaptain, FTUE_Multiplayer_TeamManagement_BackButton,
             FTUE_Multiplayer_TeamManagement_1V1, FTUE_Multiplayer_TeamManagement_Gacha,
             FTUE_Multiplayer_TeamManagement_Gacha_Unlock, FTUE_Multiplayer_TeamManagement_Gacha_Open,
             FTUE_Multiplayer_TeamManagement_Gacha_OpenNow, FTUE_Multiplayer_TeamManagement_Gacha_Complete,
             FTUE_Multiplayer_TeamManagement_Renew_Contracts, FTUE_Tournament_MainMenu, FTUE_ElvaneGallery_MainMenu,
             FTUE_ElvaneGallery_Museum_Move_Joystick, FTUE_ElvaneGallery_Museum_Direction_Joystick,
             FTUE_ElvaneGallery_Museum_InteractButton, FTUE_ElvaneGallery_Museum_Claim, FTUE_ElvaneGallery_Museum_View,
             FTUE_ElvaneGallery_Museum_Complete, FTUE_IngameBuff_InfoPanel, FTUE_IngameBuff_ClickBatInfo,
             FTUE_IngameBuff_EquippedBatInfo, FTUE_IngameBuff_ClickBallInfo, FTUE_IngameBuff_EquippedBallInfo,
             FTUE_IngameBuff_ClickGloveInfo, FTUE_IngameBuff_EquippedGloveInfo, FTUE_IngameBuff_ClickShoeInfo,
             FTUE_IngameBuff_EquippedShoeInfo)
REFLECT_ENUM(Defines::LeaderboardID, Total_Matches_Won, Total_Runs_Scored, Total_Wickets_Taken, Total_Centuries,
             Total_Half_Centuries, Longest_Six, Total_Sixes)
REFLECT_ENUM(Defines::StoreItemID, DEFAULT, KIT_BAG_PACK_1, KIT_BAG_PACK_2, TOURNAMENS_PACK, PREMIUM_MEMBERSHIP, BAT_1, BAT_2,
             BAT_3, BAT_4, BAT_5, BAT_6, BAT_7, BAT_8, BAT_9, BAT_10, BAT_11, BAT_12, BAT_13, BAT_14, BAT_15, SHOE_1, SHOE_2,
             SHOE_3, SHOE_4, SHOE_5, SHOE_6, SHOE_7, BALL_1, BALL_2, BALL_3, BALL_4, BALL_5, BALL_6, BALL_7, GLOVE_1, GLOVE_2,
             GLOVE_3, TICKETS_1, TICKETS_2, TICKETS_3, TICKETS_4, TICKETS_5, X_REWARD_1, X_REWARD_2, MONTHALY_SUBSCRIPTION,
             AD_REMOVER_1, AD_REMOVER_2, ASSOSCIATES, CRUSADE, SUPER_OVER, AUSSIE_T20, MASTERS_CUP, CHAMPIONS_CUP, WORLD_CUP,
             OVERS_PACK_2, OVERS_PACK_5, OVERS_PACK_2_5, SUBSCRIPTION_WEEKLY_BEGINER, SUBSCRIPTION_MONTHLY_BEGINER,
             SUBSCRIPTION_WEEKLY_ADVANCED, SUBSCRIPTION_MONTHLY_ADVANCED, SUBSCRIPTION_WEEKLY_PROKIT,
             SUBSCRIPTION_MONTHLY_PROKIT, SUBSCRIPTION_WEEKLY_EXPORTKIT, SUBSCRIPTION_MONTHLY_EXPORTKIT, U19_WORLDCUP, QzPL,
             AUCTION, BANGLADESH_SUPER_LEAGUE, ASIA_CUP, PAKISTAN_PREMIER_LEAGUE, TRI_SERIES, STADIUM_1, STADIUM_2, COINS_1,
             COINS_2, COINS_3, COINS_4, ITEM_SIZE)
REFLECT_ENUM(Defines::StoreItemType, DEFAULT, BAT, BALL, GLOVE, SHOE, XBONUS, SUBSCRIPTION, ADREMOVER, BUNDLE, OVER, TICKET,
             COIN, TOURNAMENT, SUBSCRIPTION_NEW, ITEM_SIZE)
REFLECT_ENUM(Defines::StorePackType, PackAllrounder, PackBatter, PackBowler, PackWK, PackCommon, PackBronze, PackSilver,
             PackGold, PackLegend)
REFLECT_ENUM(Defines::FaceType, FAIR_1, FAIR_2, FAIR_3, FAIR_4, FAIR_5, FAIR_6, DUSKY_7, DUSKY_8, DUSKY_9, DUSKY_10, DUSKY_11,
             DUSKY_12, DARK_13, DARK_14, DARK_15, DARK_16, DARK_17, COUNT)
REFLECT_ENUM(Defines::FaceStyle, STYLE_0, STYLE_1, STYLE_2, STYLE_3, STYLE_4, STYLE_5, STYLE_6, STYLE_7, STYLE_8, STYLE_9,
             STYLE_10, STYLE_11, STYLE_12, STYLE_13, STYLE_14, STYLE_15, STYLE_16, STYLE_17, STYLE_18, STYLE_19, STYLE_20,
             STYLE_21, STYLE_22, STYLE_23)
REFLECT_ENUM(Defines::BeardStyle, STYLE_0, STYLE_1, STYLE_2, STYLE_3, STYLE_4, STYLE_5, STYLE_6, STYLE_7, STYLE_8, STYLE_9,
             STYLE_10, STYLE_11, STYLE_12, STYLE_13, STYLE_14, STYLE_15, STYLE_16, STYLE_17, STYLE_18, STYLE_19, STYLE_20,
             STYLE_21, STYLE_22, STYLE_23)
REFLECT_ENUM(Defines::HairStyle, STYLE_0, STYLE_1, STYLE_2, STYLE_3, STYLE_4, STYLE_5, STYLE_6, STYLE_7, STYLE_8, STYLE_9,
             STYLE_10, STYLE_11, STYLE_12, STYLE_13, STYLE_14, STYLE_15, STYLE_16, STYLE_17, STYLE_18, STYLE_19, STYLE_20,
             STYLE_21, STYLE_22)
REFLECT_ENUM(Defines::HalfHairStyle, STYLE_0, STYLE_1, STYLE_2, STYLE_3, STYLE_4, STYLE_5)
REFLECT_ENUM(Defines::CapStyle, STYLE_0)
REFLECT_ENUM(Defines::ArmSleeveType, Skin, ArmSleeve, Tattoo)
REFLECT_ENUM(Defines::StadiumGroups, kInida, kUK, kOthers)
REFLECT_ENUM(Defines::PlayerCategory, kNone, kBatsman, kAllRounder, kWK, kBowler)
REFLECT_ENUM(Defines::Nationality, Australia, England, India, Newzealand, Pakistan, Southafrica, Srilanka, Westindies, Zimbabwe,
             Bangladesh, Afghanistan, Ireland, Scotland, Uae, Netherland, Hongkong, Nepal, Oman)
REFLECT_ENUM(Defines::BatsmanHand, kNone, kRightHand, kLeftHand)
REFLECT_ENUM(Defines::BatsmanType, kNone, kDefensive, kBalanced, kRadical, kBrute)
REFLECT_ENUM(Defines::BowlerArm, kNone, kRight, kLeft)
REFLECT_ENUM(Defines::BowlerType, kNone, kFast, kFastMedium, kMedium, kOffSpin, kLegSpin, kMediumFast)
REFLECT_ENUM(Defines::BowlingAIType, kNone, kFrontlineSeamer, kFirstChangeSeamer, kPowerplaySpinner, kFrontlineSpinner,
             kPartTimeBowler, kOccasionalBowler)
REFLECT_ENUM(Defines::BowlingAnimType, None, FM_Corvath, FM_Belmure, Fast_Tarvok, Fast_Quenlow, Fast_Sarvane, Fast_Ferrow,
             LegSpin_Oskarel, Medium_Brenlow, Medium_Hadrix, LegSpin_Velmont, LegSpin_Torvin, OffSpin_Lisken, OffSpin_Mardell,
             OffSpin_Penrow, OffSpin_Kasdel, Fast_Drummel, LegSpin_Yarrick, Fast_Stelvan, OffSpin_Tilvane, Fast_Gorwen,
             OffSpin_Fennick, Fast_Varrow, LegSpin_Olbright, Fast_Wexley, KV_Fast_01, KV_Fast_02, KV_Fast_03, KV_LegSpin_01,
             KV_LegSpin_02, KV_OffSpin_01, KV_OffSpin_02, KV_Med_Fast_01, LegSpin_Elvane)
REFLECT_ENUM(Defines::ElvaneModelType, Sixteen_Years, Twenty_Five_Years, Thirty_Five_Years, FTUE_Sixteen_Years, None)
REFLECT_ENUM(Defines::ShotType, None, Push, Stroke, Loft, Defence, MoveLeftRight)
REFLECT_ENUM(Defines::ProShotType, None, Backfoot, Frontfoot, Advanced, Leave, BackFrontFoot)
REFLECT_ENUM(Defines::JoystickDirection, Extra, Centre, Up, RightUp1, RightUp2, RightDown1, RightDown2, Down, LeftDown1,
             LeftDown2, LeftUp1, LeftUp2)
REFLECT_ENUM(Defines::BowlingDeliveryType, kButtonOk, kStraight, kOutSwinger, kInSwinger, kLegCutter, kOffCutter, kSlow,
             kReverseSwing, kOffSpin, kTopSpinOff, kDoosra, kDrifter, kCarrom, kLegSpin, kGoogly, kTopSpinLeg, kFlipper, kArm,
             kDrifterLeg)
REFLECT_ENUM(StadiumTags, KV_Stadium_Merrowind, KV_Stadium_SouthAfrica, KV_Stadium_Sharjah, KV_Stadium_NewZealand,
             KV_Stadium_EdenGardens, KV_Stadium_Barbados, KV_Stadium_Lords, Stadium_ComingSoon)
REFLECT_ENUM(StadiumMode, None, Morning, Night)
REFLECT_ENUM(StadiumCategory, FREE, ADS, IAP)
REFLECT_ENUM(MatchResult, None, Won, Lose, Draw, Autoplay)
REFLECT_ENUM(BattingCam, Normal, Nets, Helmet, TOTAL)
REFLECT_ENUM(QualityLevel, None, Low, Medium, Balanced, High, Ultra)
REFLECT_ENUM(BowlingCam, Normal, Nets, TOTAL)
