/*
 * Drives a set of widgets: two wheels of teams, a reward animation, a text that writes itself, a
 * hint panel and visual effects. OnShow starts the story and shows the score for the rival already
 * selected. OnTeam and OnRival take an index into the tables below, and Hint and Celebrate step
 * through their variants with counters that go on from press to press.
 */
#include "tools/gallery/WidgetsView.h"

#include "economy/rewards/UiAnimation.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/animation/Blinkers.h"
#include "ui/animation/TextRevealUI.h"
#include "ui/animation/VFXManager.h"
#include "ui/widgets/NumberSpritesSO.h"
#include "ui/widgets/UICircularList.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

REFLECT(WidgetsView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamName);
    FIELD(m_RivalWheel);
    FIELD(m_Target);
    FIELD(m_EarnButton);
    FIELD(m_Story);
    FIELD(m_HintPanel);
    METHOD(OnTeam);
    METHOD(OnRival);
    METHOD(Earn);
    METHOD(Write);
    METHOD(Hint);
    METHOD(Celebrate);
}

namespace
{
constexpr const char* TeamNames[]{ "Ardentia", "Ostrevia", "Tolmerra", "Kharuna", "Belmaru", "Drimoor", "Zafirah" };
// One target for each of the seven names, so both lists must grow together, and a team index must
// lie between 0 and 6.
constexpr int         Targets[]{ 148, 407, 95, 312, 186, 263, 7 };
// The text holds a backslash and an n, not a line break, and goes to the TextRevealUI in that
// form.
constexpr const char* Story = "Last ball. Four to win.\\nHe walks in, the field goes back, and nobody in the ground sits.";
}

void WidgetsView::OnShow()
{
    Write();
    // Without this the target would keep its old text until the wheel is turned.
    if (const UICircularListPositionCtrl* wheel = m_RivalWheel.Get())
        OnRival(wheel->GetCurrentSelectedBox()->listBoxID);
}

void WidgetsView::OnTeam(int team)
{
    Text* name = m_TeamName.Get();
    if (!name)
        return;
    name->SetText(TeamNames[team]);
    // The name's object must also carry a ColorBlinker.
    name->GetComponent<ColorBlinker>()->Blink(0, 0.3f, 1);
}

void WidgetsView::OnRival(int team)
{
    const std::shared_ptr<NumberSpritesSO> plates = Resources::Get().Load<NumberSpritesSO>("UI/ScorePlates");
    Text*                                  target = m_Target.Get();
    if (!plates || !target)
        return;
    std::string score;
    // The score is drawn with sprites: each name that GetSprite returns for the number becomes a
    // tag in the text.
    for (const std::string& plate : plates->GetSprite(Targets[team]))
        score += "<sprite name=" + plate + ">";
    target->SetText(score);
}

void WidgetsView::Earn()
{
    const std::vector<SingleRewardAnimationDataHolder> prizes{ { Wallet::Coins, m_EarnButton, 250 },
                                                               { Wallet::Gems, m_EarnButton, 3 },
                                                               { Wallet::Tickets, m_EarnButton, 1 } };
    // The animation and the wallet use the same list, so what flies and what is added agree. The
    // wallet gets its 250 coins, 3 gems and 1 ticket right away, without waiting for the
    // animation.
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
    // Presses go round in fours: steps 0 to 2 show the panel at three anchors, the last with false
    // as its second argument, and step 3 resets it. The fifth press is step 0 again.
    const int step = m_Hints++ % 4;
    if (step == 3)
        return panel->Reset();
    panel->UpdateText("FTUE_Multiplayer_ChooseLogo");
    panel->UpdatePosition(static_cast<FTUEInstructionAnchor>(step), step != 2);
}

void WidgetsView::Celebrate()
{
    // Goes round the effects numbered 0 to 3, one for each press.
    VFXManager::Instance().PlayVFX(static_cast<VFX_E>(m_Celebrations++ % 4));
}
