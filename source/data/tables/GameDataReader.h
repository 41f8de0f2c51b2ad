#pragma once

#include "core/defines/KitBagItems.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/singletons/Manager.h"
#include "data/tables/FieldGaps.h"
#include "data/tables/LegendaryCampaign.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Math.h"

#include <array>
#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Random;
enum class BatsmanAnimation;
enum class FielderAnimation;
enum class ItemType;
enum class MPPlayerRank;
enum class PresetFieldingMode;
enum class RankedPlayerType;
enum class TournamentType;
struct AIRunRate;
struct AIShotPickDataHolder;
struct BatsmanAIGridLayout;
struct BatsmanShotData;
struct BatsmanShotIndices;
struct BowlerAnimTransformData;
struct BowlerDeliveryConfiguration;
struct BowlerDeliveryConfigurationKV;
struct BowlerFieldingAnimLayout;
struct BowlerGridBasedOnField;
struct BowlingAIInfo;
struct ChallengeData;
struct ChallengePointsCalcReference;
struct CommentaryData;
struct CutSceneData;
struct DifficultyRow;
struct EdgesProbabilityPercenatge;
struct ElvaneStarData;
struct FaceMap;
struct FielderAnimationData;
struct FielderRunningAnimLayout;
struct FielderStaticGridAnimLayout;
struct ForceOutDataHolder;
struct GameDifficulty_New;
struct GameDifficulty_New_Test;
struct GamePlayParams;
struct ItemIcon;
struct JerseyItemData;
struct KeeperAnimationLayout;
struct KeeperFieldingAnimLayout;
struct KitBagItemData;
struct KitBagItemDataHolder;
struct LeaderBoardTierData;
struct LevelUpData;
struct MLStatsBaseDifficultyData;
struct MLStatsBaseDifficultyDataHolder;
struct MatchKind;
struct Match_Batsman_Stats;
struct Match_Bowler_Stats;
struct Match_Innings_Data;
struct Match_Settings;
struct MiscellaneousDataHolder;
struct MobileNotificationKeys;
struct MultiplayerBuffItem;
struct MultiplyerBuffItemDataHolder;
struct NoobControls;
struct PitchStatsDataHolder;
struct PlayerTierData;
struct PlayersContractDataBasedOnRarity;
struct SingleMatchRewardData;
struct Sprite;
struct StadiumData;
struct TeamInfo;
struct TierData;
struct TimingMeterMod_ML;
struct TimingMeter_ML;
struct TournamentData;
struct UVMapping;
struct WeatherImageData;

// Reads the tables of content/Data, and answers questions about them. LoadData reads the tables for the menus once,
// LoadDataBasedOnMatchType those for a match before each match. Other code only reads them.
//
// The types of the rows are defined in the *Tables.h files of this folder.
class GameDataReader : public Manager<GameDataReader>
{
    REFLECTED(GameDataReader);

public:
    GameDataReader();
    ~GameDataReader() override;

    // False if a table is missing or damaged. The log names it, and the game can't be played.
    bool LoadData();
    bool LoadDataBasedOnMatchType();

    // Teams and players (GameDataReader.Teams.cpp)

    // The players that a team may choose from in the current match. Ratings are limited to 0 to 95, except online, where both
    // sides must see the server's values.
    std::vector<PlayerDetails> LoadPlayerDetails(int teamID, bool isUserTeam) const;

    // The squad as in its table. Empty, with a message in the log, if there is none.
    const std::vector<PlayerDetails>& LoadPlayerDetails(const TeamInfo& teamInfo, bool isTestmatch) const;

    // The cards of one side of a ranked match, as players. In matches of two against two, only the cards of the player with
    // this id.
    std::vector<PlayerDetails> GetRankedPlayerDetails(RankedPlayerType side, std::string_view userID_2P = {}) const;

    std::vector<PlayerDetails> GetLegendaryPlayerDetails(const std::vector<int>& playerIds) const;
    const LegendaryTeamInfo*   GetLegendaryTeamInfo(int teamId) const;
    TeamInfo                   ConvertLegendaryTeamInfo(int teamId) const;
    const LegendaryMatchInfo*  GetLegendaryMatchInfo(int index) const;
    const LegendaryMatchInfo*  GetNextLegendaryMatchInfo(int campaignId, int currentMatchId) const;  // null after the last
    int                        GetNextLegendaryMatchID(int campaignId, int currentMatchId) const;    // -1 after the last

    // For texts such as "61281C", without "#". White for any other text; GetArmColorFromHex then returns the colour of an arm's
    // cloth.
    static Color GetColorFromHex(std::string_view hex);
    static Color GetArmColorFromHex(std::string_view hex);

    std::map<std::string, std::vector<PlayerDetails>, std::less<>> m_allPlayersDetailsDict;  // by the squad's name
    std::vector<LegendaryCampaignData>                             mList_LegendaryCampaignData;
    std::vector<LegendaryMatchInfo>                                mList_LegendaryMatchInfo;
    std::map<int, PlayerDetails>                                   mDict_LegendaryPlayerData;
    std::map<int, LegendaryTeamInfo>                               mDict_LegendaryTeamData;
    std::unique_ptr<ElvaneStarData>                                m_ElvaneData;

    // Progress, prices and rewards (GameDataReader.Progression.cpp)

    int                                GetLevelNumberBaseOnXP(int xp) const;
    bool                               isUserReachMaxLevel() const;
    float                              GetPlayerLevelProgressValue() const;  // from 0 to 1 within the player's level
    int                                GetNextLevelXPRequired() const;
    int                                GetLevelUpInfoCount() const;
    const std::vector<ItemAttributes>* GetLevelUpReward(int levelNumber) const;
    const ItemAttributes*              GetAspirationalLevelUpReward(int levelNumber) const;

    // The effect of the gear that the user has chosen for this match: a factor from 1 to 1.2, or to 2 for no-balls; in degrees
    // for AngleDeviation. Online and in the nets, gear has no effect.
    float GetKitBagItemAttribute(StoreBundleType kitBagItemType, KitBagItemAttributeType attribute) const;
    float GetAIKitBagItemAttribute(StoreBundleType, KitBagItemAttributeType) const { return 1; }
    std::vector<const KitBagItemData*> GetKitBagItemsList(StoreBundleType kitBagItemType) const;
    const KitBagItemData*              GetKitBagItem(KitBagItems item) const;
    const MultiplayerBuffItem*         GetMultipleyrBuffItem(MultiplayerBuffItemID item) const;

    // The name of the icon for a reward or price.
    const std::string& GetItemSprite(ItemType type, std::string_view subType) const;

    // Reads the rewards of a match in this mode into mSingleMatchRewardData.
    bool InitSingleMatchInfo(Defines::GameMode gameMode);

    static std::string             GetFormatedTime(std::chrono::seconds time);  // "05H:07M:09S"; with days if there are any
    static Color                   GetColor(MPPlayerRank rank);
    static std::string             GetLeagueName(MPPlayerRank rank);  // "BEGINNER III"
    static std::shared_ptr<Sprite> GetLeagueIcon(MPPlayerRank rank);

    // Values that don't belong to any other table, such as the price of each card's contract.
    const MiscellaneousDataHolder&                       GetGlobalData() const { return *m_GlobalData; }
    const std::vector<PlayersContractDataBasedOnRarity>& GetPlayersContractDataBasedOnRarity() const;

    // The points for ranked matches, and the names of places on the leaderboard.
    const PlayerTierData&      GetPlayerTierData() const { return *m_PlayerTierData; }
    const LeaderBoardTierData& GetLeaderBoardTierData() const { return *m_LeaderBoardTierData; }

    // A league accepts no matches in this time before its end, because they couldn't be counted in time.
    static constexpr std::chrono::minutes bufferTimeSpan{ 6 };

    std::vector<LevelUpData>                      mList_LevelUpData;  // by level
    std::unique_ptr<KitBagItemDataHolder>         m_kitBagItemDataHolder;
    std::unique_ptr<MultiplyerBuffItemDataHolder> m_MultiplyerBuffItemDataHolder;
    std::unique_ptr<SingleMatchRewardData>        mSingleMatchRewardData;
    std::vector<JerseyItemData>                   jerseyData;
    std::vector<ItemIcon>                         m_ItemIcons;
    std::unique_ptr<MobileNotificationKeys>       m_MobileNotificationKeys;

    // Stadiums, tournaments, challenges and the show (GameDataReader.Places.cpp)

    // On the first day, free stadiums come first, in the next days those for adverts, later those for money.
    void SortStadiumsBasedonDayProbability(int dayType);

    const std::vector<TournamentData>& GetTournamentData() const { return m_TournamentData; }
    const TournamentData*              GetTournamentData(TournamentType type) const;
    bool                               GetIsDomestic(const MatchKind& match) const;  // played by clubs, in a tournament
    static std::shared_ptr<Sprite>     GetTrophySprite(TournamentType type);

    const std::vector<ChallengeData>&   GetChallengesData() const { return m_ChallengesData; }
    int                                 GetNoOfChallenges() const;
    const ChallengeData*                GetChallengeDataWithNumber(int number) const;
    int                                 GetNumberOfChallengeTiers() const;
    const TierData*                     GetChallengeTierData(int tierNumber) const;
    int                                 GetTierNoForChallenge(int challengeNo) const;  // 0 for none
    const ChallengePointsCalcReference& GetChallengePointsReference() const { return *m_ChallengePoints; }

    // The state in which the player takes over a challenge's match, from the challenge's files. Empty, with a message in the
    // log, if a file is missing.
    static std::optional<Match_Settings>    GetChallengeMatchSettings(std::string_view fileName);
    std::optional<Match_Settings>           GetChallengeMatchSettingsWithNo(int number) const;
    static std::vector<Match_Batsman_Stats> GetChallengeBatsmanScorecard(std::string_view fileName);
    static std::vector<Match_Bowler_Stats>  GetChallengeBowlerScorecard(std::string_view fileName);
    static std::vector<Match_Innings_Data>  GetChallengeInningsData(std::string_view fileName);

    // Uses the newest challenges: downloaded ones, as soon as their bundle is open.
    bool OnChallengeMainDataDownloaded();

    const std::vector<CommentaryData>& GetCommentaryData() const { return m_CommentaryData; }
    const CommentaryData*              GetCommentaryData(int index) const;  // from 1
    const CutSceneData*                getNewCusceneDataOf(int cutSceneId) const;

    // The place of a letter in the texture of shirts and stumps, for each corner of its piece. Shirts use "A", "-", " ", "S7"
    // for a single digit, and "DL7" and "DR7" for the left and right of two. For stumps, "stumps1" is dark and "stumps2" lit.
    const std::vector<Vector2>& GetJerseyTextUVMapping(std::string_view letter);
    const std::vector<Vector2>& GetStumpsUVMapping(std::string_view letter);

    static FaceMap GetFaceMapInfo(int id);  // for PlayerDetails::FaceMap

    std::vector<StadiumData>                  stadiumDatas;  // in the order of the screen
    std::map<StadiumTags, const StadiumData*> m_StadiumInfoDataDict;
    std::vector<const StadiumData*>           m_SortedStadiumDataBasedOnDay;
    std::vector<WeatherImageData>             weatherImagesData;
    std::unique_ptr<PitchStatsDataHolder>     m_pitchData;

    // Shots (GameDataReader.Shots.cpp). Functions for play, here and below, allocate no memory: a returned list is only valid
    // until the next call.

    // Animations that aren't shots, such as a leave or a duck, have a row with default values.
    const BatsmanShotData& GetBatsmanShotData(BatsmanAnimation animation) const;
    const BatsmanShotData* GetBatsmanShotData(int shotIndex) const;  // null if it isn't a shot

    const std::vector<BatsmanShotIndices>& GetBatsmanShotIndices() const { return m_BatsmanShotIndices; }

    const BatsmanShotIndices* GetJoyStick(Defines::JoystickDirection direction) const;
    const NoobControls*       getNoobShotDataForDirection(int direction) const;
    const NoobControls*       getJoyStickShotDataForDirection(int direction) const;

    // The shots of this type that reach a ball in a cell of the batting grid. `cellIndex` counts from 0.
    const std::vector<int>& GetShotIndices_BaseOnShotType(int cellIndex, Defines::ShotType shotType) const;

    // Only the shots on this foot, out of the same cell or out of a list, ordered by number.
    const std::vector<int>& GetShotIndices_BaseOnShotAndFootType(int cellIndex, Defines::ShotType shotType,
                                                                 Defines::ProShotType footType);
    const std::vector<int>& GetFilterShotBaseOnFootType(std::span<const int> shotList, Defines::ShotType shotType,
                                                        Defines::ProShotType footType);

    // The percentage of a batsman's shots that are edged.
    float GetEdgeProbability(int battingTechnique, Defines::ShotType shotType) const;

    // What the computer's batsmen choose (GameDataReader.ShotChoice.cpp)

    Defines::ShotType GetAIPossibleShotType(int caseIndex, Defines::BatsmanType batsmanType, Random& random) const;
    float             GetLeaveShotProbability(int caseIndex) const;  // percent
    int               GetMoveOffSideProbabilty() const;              // in percent
    int               GetMoveLegSideProbabilty() const;
    int               getTestMatchEdgesConfidence() const { return 10; }  // see BatsmanController::isCompulsoryEdge

    // Defence returns leaves. MoveLeftRight returns steps: -1 to the off side, -2 to the leg side. `cell` counts from 1.
    const std::vector<int>& GetAIPossibleShotList(int cell, Defines::ShotType shotType) const;

    // Call it when the field changes, and when a batsman with the other hand becomes the striker.
    void UpdateOpenAngleListForPlayingShots(Vector3 striker, Defines::BatsmanHand hand,
                                            std::span<const PlacedFielder> fielders);
    bool ShouldUseAngleBaseSmartAILogic(Defines::ShotType shotType) const { return m_FieldGaps.GetIsWorthAiming(shotType); }
    const std::vector<int>& GetPossibleShots(Defines::ShotType shotType);  // shots through a gap

    // Up to three directions without a fielder, and the shots in these directions.
    std::span<const Defines::JoystickDirection> GetDirectionListToPlayShot(bool isLoftShot, Random& random);
    const std::vector<int>& GetShotListBaseOnDirection(std::span<const Defines::JoystickDirection> directions,
                                                       Defines::ShotType                           shotType);

    // Bowling (GameDataReader.Bowling.cpp)

    // Returns the first row if this type of bowler doesn't have the delivery.
    const BowlerDeliveryConfigurationKV&             GetBowlerDeliveryConfiguration(Defines::BowlerType          bowlerType,
                                                                                    Defines::BowlingDeliveryType deliveryType) const;
    const BowlerDeliveryConfiguration&               GetBowlerDeliveryConfiguration(int index) const;
    const std::vector<Defines::BowlingDeliveryType>& GetAllBowlerDeliveryTypesFromConfig(Defines::BowlerType bowlerType);
    const BowlerAnimTransformData&                   GetBowlerAnimTransformData(Defines::BowlingAnimType action) const;

    // The computer's choice of bowlers for each phase of the match.
    const std::vector<BowlingAIInfo>& GetBowlingAIInfo() const { return m_BowlerAIInfo; }

    // The bowler's usual length for a field. Length 7 is the bouncer.
    int getLenghtOfField(PresetFieldingMode mode, int type, Defines::BowlerType bowlerType) const;

    // Another field of the same mode, for another length; 0 if there is none. `matchPercent` is the finished part of the
    // innings, from 0 to 1, and `randomiser` the bowler's random number for this ball.
    int getFieldInOtherLength(PresetFieldingMode mode, int type, int bounceCount, float matchPercent,
                              Defines::BowlerType bowlerType, float randomiser) const;

    // Fielding and keeping (GameDataReader.Fielding.cpp). Cells count from 1. Running bowlers and keepers use the animations of
    // fielders.

    const KeeperAnimationLayout&       GetKeeperAnimationData(int cell) const;
    const FielderStaticGridAnimLayout& GetFielderStaticGridAnimLayout(int cell) const;
    int                                getFielderStaticGridLayoutCount() const;
    const FielderAnimationData&        GetFielderAnimationData(FielderAnimation animation) const;
    const FielderAnimationData&        GetBowlerFieldingAnimationData(FielderAnimation animation) const;

    const std::vector<FielderRunningAnimLayout>& GetFielderRunningAnimLayout() const { return m_FielderRunningAnimLayout; }
    const std::vector<KeeperFieldingAnimLayout>& GetKeeperFieldingAnimLayout() const { return m_KeeperFieldingAnimLayout; }

    // Reads the fielding tables again, so that they can be adjusted while the game runs.
    bool UpdateFielderData();

    // Difficulty and timing (GameDataReader.Difficulty.cpp). Difficulties have the names of the settings, such as "HARD".
    // Ratings outside all rows return null.

    const DifficultyRow&           GetGameDifficulty(std::string_view type) const;
    const GameDifficulty_New&      GetGameDifficulty(std::string_view type, float runrate) const;
    const GameDifficulty_New_Test& GetGameDifficulty_Test(std::string_view type, float confidence) const;
    const AIRunRate&               getAiRunRate(std::string_view type) const;
    const TimingMeter_ML*          GetTimingMeterData_ML(float batsmanAttribute) const;
    const TimingMeter_ML*          GetAiTimingProbability(float batsmanAttribute) const;
    const TimingMeterMod_ML*       GetTimingMeterModData_ML(Defines::ShotType shotType, Defines::BatsmanType batsmanType) const;
    const MLStatsBaseDifficultyData* GetStatsBaseDifficultyData_ML(float batsmanAttribute) const;

    // Batting: read at the start of the game, and of each match

    std::vector<BatsmanAIGridLayout>      m_BatsmanAIShot_Push;
    std::vector<BatsmanAIGridLayout>      m_BatsmanAIShot_Stroke;
    std::vector<BatsmanAIGridLayout>      m_BatsmanAIShot_Loft;
    std::vector<BatsmanAIGridLayout>      m_BatsmanAIShot_Leave;
    std::vector<BatsmanAIGridLayout>      m_BatsmanAI_Move;
    std::vector<NoobControls>             noobShotdata;
    std::vector<NoobControls>             joyStickShotData;
    std::unique_ptr<AIShotPickDataHolder> aIShotPickDataHolder;

    std::vector<BatsmanShotData>        m_BatsmanShotDatas;
    std::vector<const BatsmanShotData*> m_Batsman_PushShotDatas;
    std::vector<const BatsmanShotData*> m_Batsman_StrokeShotDatas;
    std::vector<const BatsmanShotData*> m_Batsman_LoftShotDatas;

    std::vector<EdgesProbabilityPercenatge> m_AiEdgesProbability;

    // Bowling: read at the same times

    std::vector<BowlerAnimTransformData> m_BowlerAnimTransformData;

    std::vector<BowlerDeliveryConfigurationKV> m_BowlerDeliveryConfiguration_KV;
    std::vector<BowlerDeliveryConfiguration>   m_BowlerDeliveryConfiguration;
    std::vector<BowlerGridBasedOnField>        m_BowlerGridsAndFields_Fast;
    std::vector<BowlerGridBasedOnField>        m_BowlerGridsAndFields_Spin;

    // Fielding and keeping: read at the start of the game

    std::vector<FielderAnimationData>        m_FielderAnimationData;
    std::vector<FielderStaticGridAnimLayout> m_FielderStaticGridAnimLayout;
    std::vector<KeeperAnimationLayout>       m_KeeperAnimationLayout;
    std::vector<FielderAnimationData>        m_BowlerFieldingAnimationData;
    std::vector<BowlerFieldingAnimLayout>    m_BowlerFieldingAnimLayout;
    std::vector<KeeperFieldingAnimLayout>    m_KeeperFieldingAnimLayout;

    // Difficulty: the first two are read at the start of the game

    std::vector<DifficultyRow>           m_GameDifficulty;
    std::vector<AIRunRate>               m_AiRunRate;
    std::vector<GameDifficulty_New>      m_GameDifficultyNew;      // the highest run rate first
    std::vector<GameDifficulty_New_Test> m_GameDifficultyNewTest;  // the lowest confidence first
    std::vector<TimingMeter_ML>          m_TimingMeterML;
    std::vector<TimingMeterMod_ML>       m_TimingMeterMod_ML;
    std::vector<TimingMeter_ML>          m_AITimingProbabilities;
    std::vector<TimingMeter_ML>          m_AITimingProbabilities_Green;  // for matches with the bowler's green bar

    std::unique_ptr<MLStatsBaseDifficultyDataHolder> m_MLStatsBaseDifficultyData;
    std::unique_ptr<ForceOutDataHolder>              m_ForceOutData;
    std::unique_ptr<GamePlayParams>                  m_GamePlayParams;

private:
    bool LoadMenuTables();
    bool LoadPlayTables();
    bool LoadAllPlayersDetail();
    bool FetchLegendaryData();
    bool LoadStadiums();
    bool LoadLettering();

    const std::vector<BatsmanAIGridLayout>*    GetCells(Defines::ShotType shotType) const;
    const std::vector<const BatsmanShotData*>& GetShotsOf(Defines::ShotType shotType) const;
    const BowlerGridBasedOnField* FindLength(PresetFieldingMode mode, int type, Defines::BowlerType bowlerType) const;

    std::unique_ptr<MiscellaneousDataHolder>      m_GlobalData;
    std::unique_ptr<PlayerTierData>               m_PlayerTierData;
    std::unique_ptr<LeaderBoardTierData>          m_LeaderBoardTierData;
    std::vector<TournamentData>                   m_TournamentData;
    std::vector<TierData>                         m_TierData;
    std::vector<ChallengeData>                    m_ChallengesData;
    std::unique_ptr<ChallengePointsCalcReference> m_ChallengePoints;
    std::vector<CommentaryData>                   m_CommentaryData;
    std::vector<CutSceneData>                     m_CutSceneData_New;
    std::vector<UVMapping>                        m_JerseyTextUVMapping;
    std::vector<UVMapping>                        m_StumpsUVMapping;
    std::vector<BatsmanShotIndices>               m_BatsmanShotIndices;
    std::vector<BowlingAIInfo>                    m_BowlerAIInfo;
    std::vector<FielderRunningAnimLayout>         m_FielderRunningAnimLayout;

    FieldGaps                                  m_FieldGaps;
    std::vector<int>                           m_FilteredShots;
    std::vector<int>                           m_AimedShots;
    std::vector<int>                           m_DirectedShots;
    std::array<Defines::JoystickDirection, 12> m_OpenDirections{};
    std::vector<Defines::BowlingDeliveryType>  m_Deliveries;
};
