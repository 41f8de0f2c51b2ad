#include "modes/tournamentmenu/TrophyCollection.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "modes/tournamentmenu/Cups.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/SceneParts.h"

REFLECT(TrophyCollection)
{
    FIELD(m_SampleTrophy);
    FIELD(m_International);
    FIELD(m_Domestic);
    FIELD(m_TrophyIcon);
    FIELD(m_TrophyHeader);
    FIELD(m_TournamentName);
    FIELD(m_TrophyInfo);
    FIELD(m_TimesWon);
    FIELD(m_RunsScored);
    FIELD(m_WicketsTaken);
}

namespace
{
constexpr Color Won{ 1, 1, 1, 1 }, NotWon{ 0.62f, 0.68f, 0.74f, 0.7f };
}

void TrophyCollection::UpdateTrophyCollectionPanel()
{
    std::size_t count = 0;
    for (const TournamentConfig* cup : GetCups())
    {
        Trophy&    trophy = count < m_Trophies.size() ? m_Trophies[count] : AddTrophy(*cup);
        const bool isWon  = Tournaments::Instance().Get(trophy.type).isTrophyUnlocked;
        Image&     icon   = *trophy.object.Get()->FindBelow("Icon")->Get<Image>();
        icon.SetSprite(GameDataReader::GetTrophySprite(trophy.type));
        icon.SetIsGrey(!isWon);
        icon.SetColor(isWon ? Won : NotWon);
        trophy.object.Get()->FindBelow("Light")->SetActive(isWon);
        ++count;
    }
    // Selects the best trophy that the player has won, or else the first.
    const auto best = std::ranges::find_if(
        m_Trophies, [](const Trophy& trophy) { return Tournaments::Instance().Get(trophy.type).isTrophyUnlocked; });
    const Trophy& first = best == m_Trophies.end() ? m_Trophies.front() : *best;
    first.object.Get()->Get<Toggle>()->SetIsOn(true);
    OnTrophyItemClicked(first.type);
}

TrophyCollection::Trophy& TrophyCollection::AddTrophy(const TournamentConfig& cup)
{
    GameObject& object = m_SampleTrophy.Get()->Clone((cup.isInternational ? m_International : m_Domestic).Get());
    object.SetName("Trophy_" + ToText(cup.ID));
    object.SetActive(true);
    const std::size_t index = m_Trophies.size();
    object.Get<Toggle>()->onChanged.Add(*this, [this, index](bool isOn) {
        if (isOn)
            OnTrophyItemClicked(m_Trophies[index].type);
    });
    return m_Trophies.emplace_back(cup.ID, &object);
}

void TrophyCollection::OnTrophyItemClicked(TournamentType type)
{
    const TournamentConfig&          config = GetCup(type);
    const TournamentProgressionData& record = Tournaments::Instance().Get(type);
    Image&                           icon   = *m_TrophyIcon.Get();
    icon.SetSprite(GameDataReader::GetTrophySprite(type));
    icon.SetIsGrey(!record.isTrophyUnlocked);
    icon.SetColor(record.isTrophyUnlocked ? Won : NotWon);
    SetWords(m_TrophyHeader, config.trophyName);
    SetWords(m_TournamentName, config.name);
    SetWords(m_TrophyInfo, record.isTrophyUnlocked ? config.trophyInfo : "Win the tournament to bring it home.");
    SetWords(m_TimesWon, std::to_string(record.totalTournamentWon));
    SetWords(m_RunsScored, std::to_string(record.totalRuns));
    SetWords(m_WicketsTaken, std::to_string(record.totalWicketsTaken));
}
