#include "baker/tables/TableRecords.h"

#include "baker/Recipe.h"
#include "data/content/StadiumFiles.h"
#include "data/ranked/RankedProgression.h"
#include "data/ranked/RankedUserModel.h"
#include "data/tables/BattingTables.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/Countries.h"
#include "data/tables/ElvaneStarData.h"
#include "data/tables/GearTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/LegendaryCampaign.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/ShowAssets.h"
#include "data/tables/ShowTables.h"
#include "data/tables/TeamInfo.h"
#include "data/tables/TierTables.h"
#include "data/tables/TipData.h"
#include "data/tables/TournamentData.h"
#include "economy/gifts/DailyRewards.h"
#include "economy/gifts/DiscountWheel.h"
#include "economy/inbox/Inbox.h"
#include "economy/packs/CardPacks.h"
#include "economy/store/StoreBundle.h"
#include "engine/reflection/TypeBuilder.h"
#include "frontend/older/OlderPanels.h"
#include "modes/gallery/MuseumItemsData.h"
#include "modes/quiz/QuizQuestions.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "modes/tutorial/TutorialLessons.h"
#include "modes/worldcup/PostmatchConfHandler.h"
#include "modes/worldcup/StoryCast.h"
#include "online/leagues/LeagueRecords.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/MultiplayerOffer.h"
#include "online/shops/RankedWheel.h"
#include "online/tours/ToursData.h"
#include "tools/fielding/FieldPresetData.h"
#include "user/manager/DeviceTiers.h"

namespace
{
struct TableRecord
{
    std::string_view files;
    const Type& (*getType)();
};

template <class Row>
constexpr auto Rows = &DescribedType<std::vector<Row>>;

template <class Record>
constexpr auto One = &DescribedType<Record>;

constexpr TableRecord TableRecords[]{
    { "TeamsInfo", Rows<TeamInfo> },
    { "Countries", Rows<Country> },
    { "Squad_new/*", Rows<PlayerDetails> },
    { "ElvaneLegendaryData/LegendaryPlayersData", Rows<PlayerDetails> },
    { "ElvaneLegendaryData/LegendaryTeamInfo", Rows<LegendaryTeamInfo> },
    { "ElvaneLegendaryData/LegendaryCampaignData", Rows<LegendaryCampaignData> },
    { "ElvaneLegendaryData/LegendaryMatchInfo", Rows<LegendaryMatchInfo> },
    { "ElvaneStarData", One<ElvaneStarData> },
    { "WorldCup/RoundTable", One<DialogData> },
    { "WorldCup/PreMatch", One<DialogData> },
    { "WorldCup/PostMatch", Rows<PostMatchQnAData> },

    { "MiscellaneousData", One<MiscellaneousDataHolder> },
    { "MobileNotificationKeys", One<MobileNotificationKeys> },
    { "LevelUpData", Rows<LevelUpData> },
    { "Profile/PlayerLevelProgression", Rows<UIPlayerLevelUpgrade::PlayerProgressionConfig> },
    { "RewardData/*", One<SingleMatchRewardData> },
    { "Economy/KitBagItemData", One<KitBagItemDataHolder> },
    { "Economy/ItemIcons", Rows<ItemIcon> },
    { "Economy/StoreData", Rows<StoreDataContainerCategory> },
    { "Economy/DailyRewardData", Rows<DailyRewardDay> },
    { "DiscountWheelData", One<DiscountWheelData> },
    { "Economy/GachasData", One<GachasData> },
    { "Economy/InboxData", Rows<InboxItem> },
    { "MPLegueScoreData", One<MPLegueScoreDataHolder> },
    { "MultiplayerLeaguesData", One<MultiplayerLeaguesData> },
    { "MultiplayerBuffItemData", One<MultiplyerBuffItemDataHolder> },
    { "JerseyItems", Rows<JerseyItemData> },
    { "RankedPlayerProgression", Rows<RankedProgressionLevelData> },
    { "RankedLegendProgression", Rows<RankedProgressionLevelData> },
    { "RankedPlayerInitialValues", One<RankedUserModel> },
    { "SeasonGifts", Rows<SeasonGifts> },
    { "SeasonChangeLevel", Rows<SeasonChangeLevel> },
    { "Multiplayer/Tours", One<TourTable> },
    { "JerseyLotCurrency", Rows<JerseyLotData> },
    { "LogoItems", Rows<ShopItemData> },
    { "LogoSetCurrency", Rows<SetCurrencyData> },
    { "BatStickerItems", Rows<ShopItemData> },
    { "BatStickerLotCurrency", Rows<SetCurrencyData> },
    { "*IAP", Rows<McMpIAPData> },
    { "RankedCardCurrencyValues", Rows<CardCurrencyData> },
    { "SpinWheelLotCurrency", Rows<SpinWheelLotCurrency> },
    { "Multiplayer/SpinWheel", One<SpinTheWheelCloudConfig> },
    { "Multiplayer/Discounts", Rows<MultiplayerOffer> },
    { "Multiplayer/json/RankedProgressionSheet", Rows<PlayerTierDatum> },
    { "Multiplayer/json/LeaderBoardRanking", Rows<LeaderBoardTierDatum> },

    { "StadiumData", One<StadiumDataHolder> },
    { "StadiumAvailablility", Rows<StadiumAvailability> },
    { "StadiumDLCVersions", One<StadiumFiles::Versions> },
    { "PitchData", One<PitchStatsDataHolder> },
    { "Tournaments/TournamentData", Rows<TournamentData> },
    { "Tournaments/Fixtures/*", Rows<TournamentFactory::Match> },
    { "MuseumItems", Rows<MuseumItem> },
    { "Quiz/QuizSheet1", Rows<QuizQuestion> },
    { "ChallengePoints", One<ChallengePointsCalcReference> },

    { "GamePlay/CommentaryData", Rows<CommentaryData> },
    { "GamePlay/CutscenesNew", Rows<CutSceneData> },
    { "GamePlay/GPUClassification", Rows<GPUClassificationData> },
    { "*Tips", Rows<TipData> },
    { "FoulWords", Rows<TipData> },
    { "QuickMessages", Rows<TipData> },

    { "GamePlay/AiEdgesProbability", Rows<EdgesProbabilityPercenatge> },
    { "GamePlay/FieldingCameras*", One<FieldingCameraDataHolder> },
    { "GamePlay/FieldPresets", Rows<FieldPreset> },
    { "GamePlay/AutoplayConditions", One<AutoplayConditionData> },
    { "GamePlay/Tutorial", One<TutorialLessons> },
};
}

const Type* FindTableRecord(std::string_view path)
{
    const std::string file(path);
    const auto        found =
        std::ranges::find_if(TableRecords, [&](const TableRecord& record) { return GetFits(file, record.files); });
    return found != std::end(TableRecords) ? &found->getType() : nullptr;
}
