/*
 * Shows the normal levels and then the legend levels as one long list, opened near the player's
 * own level. OnShow gives the list a row count and a callback that fills the row for an index. The
 * callback asks for the team's data and the current level again for each row.
 */
#include "online/team/RankedProgressionView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedLevels.h"
#include "online/team/RankedProgressLevelWidget.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(RankedProgressionView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_List);
    FIELD(m_Experience);
}

void RankedProgressionView::OnShow()
{
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    if (!team.GetModel())
        return;
    // Its UID also decides the row to open at: UID 5 opens at row 4, and a UID of 0 stays at row
    // 0.
    const RankedProgressionLevelData& now = GetRankedLevel();
    SetWords(m_Experience, fmt::format("{:.0f} XP", team.GetModel()->exp));

    const RankedLadder& ladder = team.GetLadder();
    const int           levels = static_cast<int>(ladder.levels.size());
    m_List.Get()->Show(levels + static_cast<int>(ladder.legends.size()), [&team, levels](GameObject& row, int index) {
        const RankedLadder&               all     = team.GetLadder();
        const RankedProgressionLevelData& level   = index < levels ? all.levels[static_cast<std::size_t>(index)]
                                                                   : all.legends[static_cast<std::size_t>(index - levels)];
        const int                         current = GetRankedLevel().UID;
        // Comparing UIDs works only while they rise along the ladder. A level listed in un_lvl is
        // unlocked even above the current one.
        const bool isUnlocked = level.UID <= current || std::ranges::count(team.GetModel()->un_lvl, level.UID) > 0;
        // With current level 7, level 6 is full, level 7 shows the measured progress and level 8
        // is empty.
        row.Get<RankedProgressLevelWidget>()->UpdateView(level, isUnlocked,
                                                         level.UID < current    ? 1
                                                         : level.UID == current ? GetRankedLevelProgress()
                                                                                : 0);
    });
    // The ladder is long: it opens where the player stands.
    m_List.Get()->ShowRow(std::max(now.UID - 1, 0));
}
