/*
 * Picks the shield sprite by the text name of the rank and writes the level beside it in Roman
 * numerals.
 */
#include "online/team/RankBadgePanel.h"

#include "core/util/Texts.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/SceneParts.h"
#include "ui/lite/SpriteContainer.h"

#include <fmt/format.h>

REFLECT(RankBadgePanel)
{
    FIELD(m_Shield);
    FIELD(m_Level);
}

std::string GetLevelName(const RankedProgressionLevelData& level)
{
    return fmt::format("{} {}", Utf8::ToUpper(ToText(level.Rank)), level.Level);
}

void RankBadgePanel::Initialize(PlayerRank rank, int level)
{
    // Ranks below Bronze take the Bronze shield, and a level under 1 reads as I.
    m_Shield.Get()->SetSprite(GetComponent<SpriteContainer>()->GetResource(ToText(std::max(rank, PlayerRank::Bronze))));
    SetWords(m_Level, Extensions::ToRoman(std::max(level, 1)));
}
