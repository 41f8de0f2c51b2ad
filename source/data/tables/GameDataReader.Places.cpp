#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/ShowTables.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Sprite.h"
#include "modes/challenges/ChallengeData.h"
#include "modes/tournaments/TournamentData.h"

namespace
{
// By the days since the game was first started: at most one, at most three, more.
constexpr std::array CategoryOrders{
    std::array{ StadiumCategory::FREE, StadiumCategory::ADS, StadiumCategory::IAP },
    std::array{ StadiumCategory::ADS, StadiumCategory::IAP, StadiumCategory::FREE },
    std::array{ StadiumCategory::IAP, StadiumCategory::ADS, StadiumCategory::FREE },
};

template <class Row>
const Row* GetRow(const std::vector<Row>& rows, int index)
{
    return index >= 0 && index < std::ssize(rows) ? &rows[index] : nullptr;
}
}

void GameDataReader::SortStadiumsBasedonDayProbability(int dayType)
{
    sortedStadiumDataBasedOnDay.clear();
    for (const StadiumCategory category : CategoryOrders[std::clamp(dayType, 0, 2)])
    {
        const std::size_t first = sortedStadiumDataBasedOnDay.size();
        for (const StadiumData& stadium : stadiumDatas)
            if (stadium.category == category)
                sortedStadiumDataBasedOnDay.push_back(&stadium);
        Random::Other().Shuffle(std::span(sortedStadiumDataBasedOnDay).subspan(first));
    }
}

const TournamentData* GameDataReader::GetTournamentData(TournamentType type) const
{
    const auto found = std::ranges::find(m_TournamentData, type, [](const TournamentData& row) { return row.config.ID; });
    return found != m_TournamentData.end() ? &*found : nullptr;
}

std::shared_ptr<Sprite> GameDataReader::GetTrophySprite(TournamentType type)
{
    return Resources::Get().Load<Sprite>("Textures/Trophy/" + ToText(type));
}

int GameDataReader::GetNoOfChallenges() const
{
    return static_cast<int>(m_ChallengesData.size());
}

const ChallengeData* GameDataReader::GetChallengeDataWithNumber(int number) const
{
    const auto found = std::ranges::find(m_ChallengesData, number, &ChallengeData::ChallengeNo);
    return found != m_ChallengesData.end() ? &*found : nullptr;
}

const TierData* GameDataReader::GetChallengeTierData(int tierNumber) const
{
    return GetRow(m_TierData, tierNumber - 1);
}

int GameDataReader::GetTierNoForChallenge(int challengeNo) const
{
    const auto found = std::ranges::find_if(m_TierData, [challengeNo](const TierData& tier) {
        return tier.challengeStartNo <= challengeNo && challengeNo <= tier.challengeEndNo;
    });
    return found != m_TierData.end() ? found->tierNum : 0;
}

const GameDataReader::CommentaryData* GameDataReader::GetCommentaryData(int index) const
{
    return GetRow(m_CommentaryData, index - 1);
}

const GameDataReader::CutSceneData* GameDataReader::getNewCusceneDataOf(int cutSceneId) const
{
    return GetRow(m_CutSceneData_New, cutSceneId);
}
