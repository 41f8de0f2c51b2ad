/*
 * Gives numbers to screens, button sets, tour steps and leaderboards; there is no behaviour here,
 * only enums. UIScreens, BottomTextSequence, BottombarSet and UINavigationType keep -1 for
 * "nothing", so their first real value is 0. FTUEType uses 0 for it instead, and the last two
 * enums have no such value at all. Only BottomTextSequence writes its numbers out. In the others a
 * number follows from the position in the list, so a new value belongs at the end: anywhere else
 * it would shift all those after it.
 */
#pragma once

// Screens, buttons and steps that the menus use by name or number. Numbers are saved and sent, names are keys of files: never
// change either.
namespace Defines
{
// Screens of the match set-up.
enum class UIScreens { kNone = -1, kTeamSelection, kMatchSetting, kSquadSelection, kSquadLoading, kToss };

// The screen whose tips the bottom bar shows.
enum class BottomTextSequence {
    // Because each number is written out, the order of these lines has no effect, and a new entry
    // needs a free number of its own.
    eNONE                 = -1,
    eHome                 = 0,
    eLegendaryMode        = 1,
    eTournament           = 2,
    eCoins                = 3,
    eGems                 = 4,
    eEnergy               = 5,
    eTickets              = 6,
    eFreePreizes          = 7,
    ePacks                = 8,
    eDailyDeals           = 9,
    eOfferBtn             = 10,
    // The leading e is part of some names and absent from others, so code that looks up a name
    // must take it exactly as it is spelled here.
    buffs                 = 11,
    KitItems              = 12,
    ePvp                  = 13,
    eSeries               = 14,
    eEventMode            = 15,
    eCricketerCards       = 16,
    eStore                = 17,
    eCustom               = 18,
    eOfflineMode          = 19,
    // The numbers jump from 19 to 100. A value between 0 and 120 therefore isn't always a valid
    // one, and a table indexed by number would have a gap of 80 entries.
    eWhatsHot             = 100,
    eUnlocked             = 101,
    eTrophyCollection     = 102,
    eDomestic             = 103,
    eInternational        = 104,
    eInfo                 = 105,
    eLevelUpRewards       = 106,
    leagueStats           = 107,
    multiplayer           = 108,
    jerseys               = 109,
    leaerboards           = 110,
    seasonPass            = 111,
    multiplayerTournament = 112,
    // The underscore is there because a C++ name can't begin with a digit.
    _1vs1                 = 113,
    swipe                 = 114,
    batting               = 115,
    bowling               = 116,
    fielding              = 117,
    ePractice             = 118,
    eTest                 = 119,
    support               = 120
};

// The set of buttons in the bottom bar.
enum class BottombarSet { None = -1, Generic, Store, Tournament, PlayerProfile, leaderBoard, multiplayer, _1vs1, HelpView };

// These values aren't flags. kBtnBackAndNext is a value of its own, 2, and not a combination of
// kBtnNext (0) and kBtnBack (1), so code that asks whether there is a back button must test for
// both kBtnBack and kBtnBackAndNext.
enum class UINavigationType { kNone = -1, kBtnNext, kBtnBack, kBtnBackAndNext, kTapToContinue };

// Steps of a new player's guided tour.
enum class FTUEType {
    // Here "no step" is 0, so a zero-initialised value means that no step is active. The real
    // steps run from 1 to 14.
    eNone,
    eRankedTeam_DefaultRankedInfo,
    eRankedTeam_RankedXPInfo,
    eRankedTeam_PremierLeagueInfo,
    eRankedTeam_PremierGoldPack,
    eRankedTeam_ProCardIntro_1,
    eRankedTeam_ProCardIntro_2,
    eRankedTeam_SpinTheWheel,
    eRankedTeam_ProModeButton,
    eRankedTeam_PointsOnCardsPack,
    eRankedTeam_CreditsInfo,
    eRankedTeam_TeamComposition,
    eRankedTeam_AssignCaptain,
    eRankedTeam_ModeButton,
    eRankedTeam_HirePlayer
};

// Keys of the guided tour's texts.
enum class FTUE_LOCALISATIONKEYS {
    // There is no value for "no text": 0 is already a real key. An entry inserted after
    // FTUE_Legend_MatchItem (3) would move FTUE_Multiplayer_MainMenu from 4 to 5, and all later
    // ones with it.
    FTUE_Legend_MainMenu,
    FTUE_Legend_Campaign_Popup,
    FTUE_Legend_Campaign,
    FTUE_Legend_MatchItem,
    FTUE_Multiplayer_MainMenu,
    FTUE_Multiplayer_WelcomeScreen,
    FTUE_Multiplayer_StarterPack,
    FTUE_Multiplayer_CreateTeam,
    FTUE_Multiplayer_ChooseLogo,
    FTUE_Multiplayer_ChooseKit,
    FTUE_Multiplayer_GoToTeamManagement,
    FTUE_Multiplayer_TeamManagement_Rules,
    FTUE_Multiplayer_TeamManagement_PlayerInfo,
    FTUE_Multiplayer_TeamManagement_PlayerInfo_OK,
    FTUE_Multiplayer_TeamManagement_AddPLayer,
    FTUE_Multiplayer_TeamManagement_RemovePlayer,
    FTUE_Multiplayer_TeamManagement_AutoSelect,
    FTUE_Multiplayer_TeamManagement_SelectPlayerToAddRemoveCaptain,
    FTUE_Multiplayer_TeamManagement_AddRemoveCaptain,
    FTUE_Multiplayer_TeamManagement_BackButton,
    FTUE_Multiplayer_TeamManagement_1V1,
    FTUE_Multiplayer_TeamManagement_Gacha,
    FTUE_Multiplayer_TeamManagement_Gacha_Unlock,
    FTUE_Multiplayer_TeamManagement_Gacha_Open,
    FTUE_Multiplayer_TeamManagement_Gacha_OpenNow,
    FTUE_Multiplayer_TeamManagement_Gacha_Complete,
    FTUE_Multiplayer_TeamManagement_Renew_Contracts,
    FTUE_Tournament_MainMenu,
    FTUE_ElvaneGallery_MainMenu,
    FTUE_ElvaneGallery_Museum_Move_Joystick,
    FTUE_ElvaneGallery_Museum_Direction_Joystick,
    FTUE_ElvaneGallery_Museum_InteractButton,
    FTUE_ElvaneGallery_Museum_Claim,
    FTUE_ElvaneGallery_Museum_View,
    FTUE_ElvaneGallery_Museum_Complete,
    FTUE_IngameBuff_InfoPanel,
    FTUE_IngameBuff_ClickBatInfo,
    FTUE_IngameBuff_EquippedBatInfo,
    FTUE_IngameBuff_ClickBallInfo,
    FTUE_IngameBuff_EquippedBallInfo,
    FTUE_IngameBuff_ClickGloveInfo,
    FTUE_IngameBuff_EquippedGloveInfo,
    FTUE_IngameBuff_ClickShoeInfo,
    FTUE_IngameBuff_EquippedShoeInfo
};

// Counted from 0, so Longest_Six is 5 and Total_Sixes is 6. Without a value for "none", callers
// must express a missing leaderboard in another way.
enum class LeaderboardID {
    Total_Matches_Won,
    Total_Runs_Scored,
    Total_Wickets_Taken,
    Total_Centuries,
    Total_Half_Centuries,
    Longest_Six,
    Total_Sixes
};
}
