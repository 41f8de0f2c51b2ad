/*
 * Shows the coach's text and rewards while the tutorial is in its INFORMATION step, and hides them
 * in other steps. GameplayTutorial's listeners drive it through OnLessonStep, and OnNext hands
 * control back through OnCoachDismissed, which picks what follows. The panel also moves the focus,
 * so that keys serve either the buttons or play.
 */
#include "modes/tutorial/TutorialCoachInfoPanel.h"

#include "economy/rewards/UIRewardItem.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"

REFLECT(TutorialCoachInfoPanel)
{
    FIELD(m_Panel);
    FIELD(m_Title);
    FIELD(m_Description);
    FIELD(m_Rewards);
    FIELD(m_Sample);
    FIELD(m_Next);
    METHOD(OnNext);
}

namespace
{
// After the last lesson, guests see a text of their own.
std::string_view GetDescription()
{
    const GameplayTutorial& tutorial = *GameplayTutorial::Instance();
    const Account*          user     = Accounts::Instance().GetUser();
    if (tutorial.IsFinalTutorial() && (!user || user->GetIsGuest()))
        return "You are through. Now let's start playing the game.";
    return tutorial.GetCurrentTutorialData().description;
}
}

void TutorialCoachInfoPanel::OnStart()
{
    // The tutorial must be running by now: its instance is used unchecked.
    GameplayTutorial::Instance()->OnGameplayTutorialStateChanged.Add(this, &TutorialCoachInfoPanel::OnLessonStep);
    SetShown(m_Panel, false);
}

void TutorialCoachInfoPanel::OnLessonStep(GameplayTutorialState, GameplayTutorialState step)
{
    SetShown(m_Panel, step == GameplayTutorialState::INFORMATION);
    if (step == GameplayTutorialState::INFORMATION)
        return Show();
    // Takes the focus away from the skip button, which would otherwise react to the keys for play.
    Ui::Get().focus.Set(nullptr);
    Ui::Get().focus.SetTakesKeys(true, false);
}

void TutorialCoachInfoPanel::Show()
{
    const TutorialData& lesson = GameplayTutorial::Instance()->GetCurrentTutorialData();
    SetWords(m_Title, lesson.title);
    SetWords(m_Description, GetDescription());

    // The panel is reused for each lesson, so the tiles of the last one go first.
    for (UIRewardItem* old : m_Rewards.Get()->GetAllBelow<UIRewardItem>())
        old->GetGameObject().Destroy();
    for (const ItemAttributes& reward : lesson.rewards)
    {
        GameObject& tile = m_Sample.Get()->GetGameObject().Clone(m_Rewards.Get());
        // The copy is switched on here, so the sample itself can stay hidden.
        tile.SetActive(true);
        tile.Get<UIRewardItem>()->Init(reward);
    }
    SetShown(m_Rewards, !lesson.rewards.empty());
    Ui::Get().focus.SetTakesKeys(true);
    Ui::Get().focus.Set(m_Next.Get());
    PointerWatch::Get().OnMeaningChanged(*m_Next.Get());  // a double tap doesn't skip the next text
}

// Between the coach's panels, keys and gamepads control play. While a panel is open, they choose between Next and Skip.
void TutorialCoachInfoPanel::OnFrame()
{
    const bool isAsking = Orvel::UI::PopupBuilder::IsPopupShown();
    // Made transparent rather than inactive: GetIsActive below still tells whether the coach is
    // speaking, and the panel comes back when the popup closes.
    m_Panel.Get()->GetOrAdd<OpacityGroup>().SetAlpha(isAsking ? 0 : 1);
    const Control* focused = Ui::Get().focus.Get();
    // A focus already inside this object is left alone, or the player could not move from Next to
    // another button.
    if (!m_Panel.Get()->GetIsActive() || isAsking || (focused && focused->GetGameObject().GetIsBelow(GetGameObject())))
        return;
    Ui::Get().focus.SetTakesKeys(true);
    Ui::Get().focus.Set(m_Next.Get());
}

void TutorialCoachInfoPanel::OnNext()
{
    // The tutorial may already have ended.
    if (!GameplayTutorial::Instance())
        return;
    // After the last lesson the controls popup opens without a change of step, so OnLessonStep
    // isn't called to hide the panel.
    if (GameplayTutorial::Instance()->IsFinalTutorial())
        SetShown(m_Panel, false);
    GameplayTutorial::Instance()->OnCoachDismissed();
}
