#include "tools/gallery/WidgetsView.h"

#include "economy/rewards/UiAnimation.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/animation/Blinkers.h"
#include "ui/animation/TextRevealUI.h"
#include "ui/animation/VFXManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

REFLECT(WidgetsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamName);
    FIELD(m_EarnButton);
    FIELD(m_Story);
    FIELD(m_HintPanel);
    METHOD(OnTeam);
    METHOD(Earn);
    METHOD(Write);
    METHOD(Hint);
    METHOD(Celebrate);
}

namespace
{
constexpr const char* TeamNames[]{ "Ardentia", "Ostrevia", "Tolmerra", "Kharuna", "Belmaru", "Drimoor", "Zafirah" };
constexpr const char* Story = "Last ball. Four to win.\\nHe walks in, the field goes back, and nobody in the ground sits.";
}

void WidgetsView::OnShow()
{
    Write();
}

void WidgetsView::OnTeam(int team)
{
    Text* name = m_TeamName.Get();
    if (!name)
        return;
    name->SetText(TeamNames[team]);
    name->GetComponent<ColorBlinker>()->Blink(0, 0.3f, 1);
}

void WidgetsView::Earn()
{
    const std::vector<SingleRewardAnimationDataHolder> prizes{ { Wallet::Coins, m_EarnButton, 250 },
                                                               { Wallet::Gems, m_EarnButton, 3 },
                                                               { Wallet::Tickets, m_EarnButton, 1 } };
    UiAnimation::StartAnimationScoreValue(prizes);
    for (const SingleRewardAnimationDataHolder& prize : prizes)
        GameManager::Instance()->GetUserWallet().Add(prize.eRewardType, prize.iRewardValue);
}

void WidgetsView::Write()
{
    if (TextRevealUI* story = m_Story.Get())
        story->RevealCharacter(Story);
}

void WidgetsView::Hint()
{
    FTUEInstructionPanel* panel = m_HintPanel.Get();
    if (!panel)
        return;
    const int step = m_Hints++ % 4;
    if (step == 3)
        return panel->Reset();
    panel->UpdateText("FTUE_Multiplayer_ChooseLogo");
    panel->UpdatePosition(static_cast<FTUEInstructionAnchor>(step), step != 2);
}

void WidgetsView::Celebrate()
{
    VFXManager::Instance().PlayVFX(static_cast<VFX_E>(m_Celebrations++ % 4));
}
