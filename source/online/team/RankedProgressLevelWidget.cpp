/*
 * Fills one row of the level ladder from a level's data: badge, name, requirement, reward icons,
 * tick or lock, and the progress fill. UpdateView sets each icon shown or hidden anew, so a row
 * that showed another level before keeps none of its icons. It also stores the level's info text,
 * which ShowInfo later puts in a popup titled with the words that stand in m_LevelText.
 */
#include "online/team/RankedProgressLevelWidget.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/ranked/RankedCard.h"
#include "online/team/RankBadgePanel.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

REFLECT(RankedProgressLevelWidget)
{
    FIELD(m_Badge);
    FIELD(m_LevelText);
    FIELD(m_RangeText);
    FIELD(m_PackImg);
    FIELD(m_JerseyImg);
    FIELD(m_LogoImg);
    FIELD(m_BatStickerImg);
    FIELD(m_PackText);
    FIELD(m_TickImg);
    FIELD(m_LockImg);
    FIELD(m_InfoButton);
    FIELD(m_FillImg);
    METHOD(ShowInfo);
}

void RankedProgressLevelWidget::UpdateView(const RankedProgressionLevelData& level, bool isUnlocked, float part)
{
    constexpr float SizeInProgress = 1.2f;

    m_Badge.Get()->Initialize(level.Rank, level.Level);
    // Only a level in progress is enlarged: a part of 0.4 gives the scale 1.2, while exactly 0 or
    // 1 gives 1.
    m_Badge.Get()->GetTransform().SetLocalScale(Vector3(part > 0 && part < 1 ? SizeInProgress : 1));
    SetWords(m_LevelText, GetLevelName(level));
    SetWords(m_RangeText, level.Rank == PlayerRank::Legend ? fmt::format("Places {} to {}", level.MinValue, level.MaxValue)
                                                           : fmt::format("{} XP", level.MinValue));
    // Either of two fields can name a reward, and a negative value means none, so 0 still counts
    // as one.
    SetShown(m_BatStickerImg, level.Bat >= 0 || level.BatID >= 0);
    SetShown(m_JerseyImg, level.Jersey >= 0 || level.JerseyID >= 0);
    SetShown(m_LogoImg, level.Logo >= 0 || level.LogoID >= 0);
    SetShown(m_PackImg, level.Pack != RankedCardType::None);
    if (level.Pack != RankedCardType::None)
        SetWords(m_PackText, Utf8::ToUpper(GetPackName(level.Pack)));
    m_Info = level.info;
    SetShown(m_InfoButton, !m_Info.empty());
    SetShown(m_TickImg, isUnlocked);
    SetShown(m_LockImg, !isUnlocked);
    m_FillImg.Get()->SetFillAmount(part);
}

void RankedProgressLevelWidget::ShowInfo()
{
    Orvel::UI::PopupBuilder::Reset().SetTitle(m_LevelText.Get()->GetText()).SetDescription(m_Info).SetButton("OK").Show();
}
