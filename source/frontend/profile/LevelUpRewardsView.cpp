/*
 * Draws the road of levels, with one cloned node for each, and animates its bars up to the
 * player's progress. OnShow makes the nodes before it marks, scrolls or fills them. Without a
 * pending level-up the current bar simply fills. With one, the player is held while the last step
 * is replayed, then the popup opens, and its closing lets him go.
 */
#include "frontend/profile/LevelUpRewardsView.h"

#include "core/logging/LoggerUtil.h"
#include "data/tables/GameDataReader.h"
#include "economy/gifts/LevelRewards.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "frontend/profile/LevelUpReward.h"
#include "frontend/profile/PlayerLevelUpView.h"
#include "ui/framework/StateMachine.h"
#include "user/bars/StoreEntry.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(LevelUpRewardsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Track);
    FIELD(m_SampleNode);
    FIELD(m_BottomBar);
    FIELD(m_Cover);
}

namespace
{
const ModeEntry s_LevelRoadCard({
    .card = "Progression",
    .open = [](Orvel::UI::StateMachine& menu) { menu.Open("LevelUpRewardsView"); },
});

int GetLevelOnRoad()
{
    // Capped at the size of the table, so that a player at level 52 with 50 levels in the table
    // still gets the last node.
    return std::min(GameManager::Instance()->GetUserProfile().playerLevel, GameDataReader::Instance().GetLevelUpInfoCount());
}
}

void LevelUpRewardsView::OnInitialize()
{
    m_BottomBar.Get()->onTabChosen.Add(*this, [this](Defines::BottomTextSequence tab) {
        if (tab == Defines::BottomTextSequence::eInfo)
            OpenScreen(*this, "UIPlayerProfileView");
    });
}

void LevelUpRewardsView::OnShow()
{
    constexpr float ProgressSeconds = 1.5f, StepSeconds = 2, AfterStepSeconds = 0.5f, PopupDelaySeconds = 3;
    constexpr float AlmostFull = 0.97f, LastStepBegins = 0.25f;

    LoggerUtil::Log("LevelUpRewardsView Show Called");
    MakeNodes();
    m_BottomBar.Get()->OnBottomClick(Defines::BottomTextSequence::eLevelUpRewards);
    const int   level     = GetLevelOnRoad();
    const bool  isPending = CanShowLevelUpPopup();
    const float progress  = GameDataReader::Instance().GetPlayerLevelProgressValue();
    SetIsHeld(isPending);
    // With level 7 pending, the road first shows 6 as the reached level and fills the bar that
    // leads out of 6. Only then is 7 marked, and its own bar filled to the real progress.
    SetLevelBar(isPending ? level - 1 : level);
    ResetToCurrentPos();
    if (!isPending)
    {
        Ui::Get().focus.Offer(GetNode(level).GetGameObject().GetBelow<Control>());
        return FillRoad(level, progress, ProgressSeconds);
    }

    // A fill starts from the bar's present amount, so the step to the last level runs from 0.25 to
    // 0.97 and not from 0.
    if (level == std::ssize(m_Nodes))
        GetNode(level - 1).GetFillBar().SetFillAmount(LastStepBegins);
    FillRoad(level - 1, AlmostFull, StepSeconds, [this, level, progress] {
        SetLevelBar(level);
        FillRoad(level, progress, AfterStepSeconds);
    });
    // Three seconds leave time for both fills, which take 2 and 0.5 seconds, before the popup
    // covers them.
    CallLater(&LevelUpRewardsView::ShowLevelUp, PopupDelaySeconds);
}

void LevelUpRewardsView::OnHide()
{
    // FillRoad puts its tweens in this group, so this stops them all. The delayed popup is
    // cancelled too, or it could open over another screen.
    Tweens::Get().StopGroup(this);
    CancelAllCalls();
}

void LevelUpRewardsView::OnClickBack()
{
    if (!m_IsHeld)
        AnimatableState::OnClickBack();
}

// Made when the screen first opens, so that the menu loads faster.
void LevelUpRewardsView::MakeNodes()
{
    const int   levels = GameDataReader::Instance().GetLevelUpInfoCount();
    GameObject& road   = m_Track.Get()->GetContent()->GetGameObject();
    // Only missing nodes are added, so a later opening with the same table clones nothing. The new
    // level is the present size plus one, which makes the first node level 1.
    while (std::ssize(m_Nodes) < levels)
    {
        GameObject& node  = m_SampleNode.Get()->GetGameObject().Clone(&road);
        const int   level = static_cast<int>(m_Nodes.size()) + 1;
        node.SetActive(true);
        m_Nodes.emplace_back(node.Get<LevelUpReward>()).Get()->Init(level, level == levels);
    }
}

LevelUpReward& LevelUpRewardsView::GetNode(int level) const
{
    // Levels count from 1 and the vector from 0, so the level must lie between 1 and the number of
    // nodes.
    return *m_Nodes[static_cast<std::size_t>(level - 1)].Get();
}

void LevelUpRewardsView::SetLevelBar(int reachedLevel)
{
    for (int level = 1; level <= std::ssize(m_Nodes); ++level)
    {
        GetNode(level).SetIsReached(level <= reachedLevel);
        // The highlight follows the player's real level and not reachedLevel, so it stays in place
        // during the replay. At the last level there is no next node, and nothing is highlighted.
        GetNode(level).SetIsNext(level == GetLevelOnRoad() + 1);
        // The bar of the reached level is emptied because it leads to the next one, and FillRoad
        // fills it afterwards.
        GetNode(level).GetFillBar().SetFillAmount(level < reachedLevel ? 1 : 0);
    }
}

void LevelUpRewardsView::ResetToCurrentPos()
{
    constexpr int   LevelsAtStart = 4, NodesBehind = 2;
    constexpr float NodesInSight = 5.8f;
    const int       level        = GetLevelOnRoad();
    const float     passedNodes  = level > LevelsAtStart ? static_cast<float>(level - NodesBehind) : 0;
    const float     hiddenNodes  = static_cast<float>(m_Nodes.size()) - NodesInSight;
    // With 50 levels and the player at 20, 18 passed nodes out of 44.2 hidden ones give a position
    // of about 0.41. Up to level 4 the road stays at its start, and near the end the clamp keeps
    // it at 1.
    m_Track.Get()->SetPosition({ std::clamp(passedNodes / hiddenNodes, 0.0f, 1.0f), 0 });
}

void LevelUpRewardsView::FillRoad(int fromLevel, float amount, float seconds, std::function<void()> onEnd)
{
    Tweens::Get().Start({ GetNode(fromLevel).GetFillBar(),
                          &Image::GetFillAmount,
                          &Image::SetFillAmount,
                          amount,
                          seconds,
                          { .ease = Ease::InSine, .group = this, .onEnd = std::move(onEnd) } });
}

void LevelUpRewardsView::ShowLevelUp()
{
    // The callback also runs at once when there is nothing to grant, so the hold ends without a
    // popup too.
    PlayerLevelUpView::ShowLevelUpPopup(WhileAlive(*this, [this] {
        SetIsHeld(false);
        Ui::Get().focus.Offer(backBtn.Get());  // most players came from a match and want the next one
    }));
}

void LevelUpRewardsView::SetIsHeld(bool isHeld)
{
    m_IsHeld = isHeld;
    m_Cover.Get()->SetActive(isHeld);
    m_BottomBar.Get()->GetGameObject().SetActive(!isHeld);
    backBtn.Get()->GetGameObject().SetActive(!isHeld);
}
