#include "online/team/RankBadgePanel.h"

#include "core/util/Texts.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(RankBadgePanel)
{
    FIELD(m_Shield);
    FIELD(m_Level);
}

namespace
{
struct Badge
{
    Color       first, second;
    const char* sign;
};
// By PlayerRank
constexpr std::array<Badge, 8> Badges{ {
    { { 0.62f, 0.36f, 0.20f, 1 }, { 0.96f, 0.74f, 0.52f, 1 }, "leaf" },
    { { 0.44f, 0.52f, 0.60f, 1 }, { 0.93f, 0.96f, 0.98f, 1 }, "moon" },
    { { 0.78f, 0.52f, 0.06f, 1 }, { 1.00f, 0.90f, 0.50f, 1 }, "sun" },
    { { 0.08f, 0.46f, 0.54f, 1 }, { 0.74f, 0.97f, 0.98f, 1 }, "wave" },
    { { 0.16f, 0.36f, 0.78f, 1 }, { 0.74f, 0.88f, 1.00f, 1 }, "diamond" },
    { { 0.48f, 0.16f, 0.56f, 1 }, { 1.00f, 0.80f, 0.36f, 1 }, "crown" },
    { { 0.70f, 0.14f, 0.16f, 1 }, { 1.00f, 0.86f, 0.52f, 1 }, "star" },
    { { 0.10f, 0.10f, 0.16f, 1 }, { 1.00f, 0.74f, 0.24f, 1 }, "flame" },
} };
}

std::string GetLevelName(const RankedProgressionLevelData& level)
{
    return fmt::format("{} {}", Utf8::ToUpper(ToText(level.Rank)), level.Level);
}

void RankBadgePanel::Initialize(PlayerRank rank, int level)
{
    const Badge& badge = Badges[static_cast<std::size_t>(std::clamp(static_cast<int>(rank), 0, 7))];
    m_Shield.Get()->Set(badge.first, badge.second, badge.sign);
    SetWords(m_Level, Extensions::ToRoman(std::max(level, 1)));
}
