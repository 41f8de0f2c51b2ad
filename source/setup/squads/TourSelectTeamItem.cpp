/*
 * Fills one row of a player list and supplies the rows themselves. ShowSquadRows clones the sample
 * until there are enough rows and hides the surplus; the screen then calls SetDetails on the rows
 * it gets back. Rows are reused with other players, so SetDetails sets every part anew, also those
 * that are to be empty or hidden.
 */
#include "setup/squads/TourSelectTeamItem.h"

#include "core/defines/PlayerDefines.h"
#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "setup/squads/Lineup.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(TourSelectTeamItem)
{
    FIELD(m_Number);
    FIELD(m_Face);
    FIELD(m_Role);
    FIELD(m_Name);
    FIELD(m_Overseas);
    FIELD(m_CapText);
    FIELD(m_InEleven);
    FIELD(m_BowlingType);
    FIELD(m_Batting);
    FIELD(m_Bowling);
}

namespace
{
// Batsmen have no types: a column for them would say the same in every row.
const char* GetBowlingType(const PlayerDetails& player)
{
    using enum Defines::BowlerType;
    // The arm matters for spin only: a left-armer gets the same words for both kinds.
    const bool isRight = player.BowlingHand == Defines::BowlerArm::kRight;
    switch (player.BowlingType)
    {
    case kFast: return "FAST";
    case kFastMedium: return "FAST MEDIUM";
    case kMedium: return "MEDIUM";
    case kOffSpin: return isRight ? "OFF BREAK" : "SLOW LEFT ARM";
    case kLegSpin: return isRight ? "LEG BREAK" : "SLOW LEFT ARM";
    case kMediumFast: return "MEDIUM FAST";
    default: return "NA";
    }
}
}

void TourSelectTeamItem::SetDetails(const PlayerDetails& player, int team, int row, const Marks& marks)
{
    // The order must follow the values of PlayerCategory, which index this table directly and
    // without a check of the range.
    constexpr const char* RoleIcons[] = { "person", "bat", "allRounder", "keeper", "ball" };  // by PlayerCategory

    // A chosen row loses its stripe. The others alternate by their position in the shown list, so
    // a filter doesn't break the pattern.
    GetComponent<Image>()->SetLook(marks.isChosen ? "RowChosen" : row % 2 == 0 ? "RowEven" : "RowOdd");
    m_Face.Get()->Show(player, team);
    m_Role.Get()->SetIcon(RoleIcons[static_cast<int>(player.PlayerCategory)]);
    m_Name.Get()->SetPlainText(player.Name);
    SetWords(m_Number, marks.number > 0 ? std::to_string(marks.number) : "");
    SetShown(m_Overseas, marks.isOverseas);
    SetShown(m_CapText, marks.isCaptain);
    SetShown(m_InEleven, marks.isInEleven);
    SetWords(m_Batting, std::to_string(GetBattingRating(player)));
    SetWords(m_BowlingType, GetBowlingType(player));
    SetWords(m_Bowling, std::to_string(player.BowlingSkill));
}

std::vector<TourSelectTeamItem*> ShowSquadRows(GameObject& sample, std::size_t count)
{
    GameObject& list = *sample.GetParent();  // the sample is its first child
    // The sample counts as a child, so 11 rows need 12 children. Each clone must join this list,
    // or the loop would not end.
    while (list.GetChildCount() <= count)
    {
        const std::string name = fmt::format("{}{}", list.GetName(), list.GetChildCount());
        sample.Clone(&list).SetName(name);
    }

    std::vector<TourSelectTeamItem*> rows;
    // Starts behind the sample, so rows[0] is child 1. After a change from 15 rows to 4, children
    // 5 to 15 stay in the list, hidden until they are needed again.
    for (std::size_t i = 1; i < list.GetChildCount(); ++i)
    {
        list.GetChild(i)->SetActive(i <= count);
        if (i <= count)
            rows.push_back(list.GetChild(i)->Get<TourSelectTeamItem>());
    }
    return rows;
}
