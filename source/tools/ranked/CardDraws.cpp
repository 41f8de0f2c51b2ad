/*
 * Shows on the report panel what the ranked card list holds and what draws from it give. The start
 * counts the cards by type; the methods then draw a pack or a first squad with a new
 * RankedPlayerPicker over the full list, or write a team model as JSON.
 */
#include "tools/ranked/CardDraws.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "tools/menu/ReportPanel.h"

#include <fmt/format.h>

REFLECT(CardDraws)
{
    FIELD(m_Name);
    FIELD(m_SelectedLogo);
    FIELD(m_SelectedJersey);
    METHOD(GenerateRandomPlayer);
    METHOD(CreateFirstSquad);
    METHOD(SerializeData);
}

namespace
{
void Report(std::string_view what, const RankedCards& cards)
{
    std::string names;
    // names is empty only before the first card, so the comma stands between cards and not in
    // front.
    for (const RankedPlayerDatum* card : cards)
        names += fmt::format("{}{} ({})", names.empty() ? "" : ", ", card->Name, ToText(card->CardType));
    ReportPanel::Write(fmt::format("{} of {}: {}", what, cards.size(), names));
}
}

void CardDraws::OnStart()
{
    std::map<RankedCardType, int> counts;
    // A type enters the map with its first card, so types without cards are not listed.
    for (const RankedPlayerDatum& card : RankedDataUpdater::Instance().GetPlayerList())
        ++counts[card.CardType];
    std::string tiers;
    for (const auto& [type, count] : counts)
        tiers += fmt::format("   {} {}", ToText(type), count);
    ReportPanel::Write("Cards:" + tiers);
}

void CardDraws::GenerateRandomPlayer()
{
    using enum RankedCardType;
    RankedPlayerPicker picker(RankedDataUpdater::Instance().GetPlayerList(), {}, Random::Other());
    // Asks for 14 cards: 1 + 5 + 8.
    Report("A draw", picker.GetPlayers(std::map<RankedCardType, int>{ { Hero, 1 }, { Silver, 5 }, { Bronze, 8 } }));
}

void CardDraws::CreateFirstSquad()
{
    // The same draw as for a new player's team, so that this shows what he gets.
    RankedCards squad = RankedPlayerPicker(RankedDataUpdater::Instance().GetPlayerList(), {}, Random::Other()).GetStarterPack();
    // Stable, so cards of the same category stay in the order in which they were picked.
    std::ranges::stable_sort(squad, {}, [](const RankedPlayerDatum* card) { return card->PlayerCategory; });
    Report("A first squad", squad);
}

void CardDraws::SerializeData()
{
    // A new model, so the JSON shows the format and not the user's own team.
    RankedUserModel model;
    model.name      = m_Name;
    model.s_logo_id = m_SelectedLogo;
    model.s_jer_id  = m_SelectedJersey;
    ReportPanel::Write(WriteJson(model));
}
