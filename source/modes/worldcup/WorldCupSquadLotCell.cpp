#include "modes/worldcup/WorldCupSquadLotCell.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/worldcup/SquadRules.h"
#include "ui/SceneParts.h"

REFLECT(WorldCupSquadLotCell)
{
    FIELD(m_PlayerName);
    FIELD(m_PlayerType);
    FIELD(m_Rating);
    FIELD(m_PlayerPortrait);
    FIELD(m_SelectedTag);
    METHOD(OnClick);
}

namespace
{
std::string_view GetRole(Defines::PlayerCategory category)
{
    using enum Defines::PlayerCategory;
    switch (category)
    {
    case kBatsman: return "BATSMAN";
    case kAllRounder: return "ALLROUNDER";
    case kWK: return "WICKETKEEPER";
    case kBowler: return "BOWLER";
    default: return "";
    }
}
}

void WorldCupSquadLotCell::Initialize(const PlayerDetails& player, int team)
{
    m_Id = player.ID;
    m_PlayerName.Get()->SetPlainText(player.Name);
    SetWords(m_PlayerType, GetRole(player.PlayerCategory));
    SetWords(m_Rating, std::to_string(GetHighestRating(player)));
    m_PlayerPortrait.Get()->Show(player, team);
    ShowSelected(false);
}

void WorldCupSquadLotCell::OnClick()
{
    PointerWatch::Get().OnMeaningChanged(*GetComponent<Button>());  // the next tap takes the choice back
    onPressed.Call(m_Id);
}

void WorldCupSquadLotCell::ShowSelected(bool isSelected)
{
    SetShown(m_SelectedTag, isSelected);
}
