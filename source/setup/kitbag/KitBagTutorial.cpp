/*
 * Leads a player through the kit bag with a chain of hints and keeps its place in the profile's
 * singleplayerBuffFTUEState. CheckFTUE starts the chain; from then on the kit bag's onSlotOpened
 * and onEquipped drive Advance, which adds one to the state and points the next hint at a button.
 * Finish marks the state complete, saves and reports. End only clears the screen, so a run that
 * stops there can start again.
 */
#include "setup/kitbag/KitBagTutorial.h"

#include "core/defines/ScreenDefines.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Control.h"
#include "setup/kitbag/KitBagPanelView.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/guide/HighlightBox.h"
#include "ui/widgets/FTUEInstructionPanel.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

REFLECT(KitBagTutorial)
{
    FIELD(m_TutorialButton);
    FIELD(m_LeaveButton);
    METHOD(Advance);
    METHOD(Leave);
}

namespace
{
// The states from Ingamebuff_InfoPanel on have the same order as the hints: two for each slot.
void ShowKitBagHint(int step, Control& target)
{
    using Hint = Defines::FTUE_LOCALISATIONKEYS;
    GuideOverlay::Find()->Show(ToText(static_cast<Hint>(static_cast<int>(Hint::FTUE_IngameBuff_InfoPanel) + step)),
                               FTUEInstructionAnchor::BottomCenter, target);
}
}

void KitBagTutorial::OnCreate()
{
    GetComponent<KitBagPanelView>()->onSlotOpened.Add(this, &KitBagTutorial::Advance);
    GetComponent<KitBagPanelView>()->onEquipped.Add(this, &KitBagTutorial::Advance);
    GuideOverlay::onGivenUp.Add(this, &KitBagTutorial::End);
}

void KitBagTutorial::OnDisable()
{
    if (m_IsRunning)
        End();
}

void KitBagTutorial::End()
{
    m_IsRunning = false;
    // OnDisable also leads here, when the overlay or the buttons may already be gone, hence the
    // checks.
    if (GuideOverlay* guide = GuideOverlay::Find())
        guide->Hide();
    for (const Handle<Button>& button : { m_TutorialButton, m_LeaveButton })
        if (button)
            button.Get()->GetGameObject().SetActive(false);
}

bool KitBagTutorial::CheckFTUE()
{
    GameManager& game    = *GameManager::Instance();
    UserProfile& profile = game.GetUserProfile();
    if (profile.singleplayerBuffFTUEState == FTUEState::Ingamebuff_FTUEComplete)
        return false;

    // Overwrites what an unfinished run left behind, so the hints begin at step 0 again.
    profile.singleplayerBuffFTUEState = FTUEState::None;
    profile.CheckAndAddFreeIngameBuff();
    profile.singleplayerBuffFTUEState = FTUEState::Ingamebuff_InfoPanel;
    m_IsRunning                       = true;
    m_TutorialButton.Get()->GetGameObject().SetActive(true);
    m_LeaveButton.Get()->GetGameObject().SetActive(true);
    Extensions::AddCanvasComponent(m_LeaveButton.Get()->GetGameObject());
    ShowKitBagHint(0, *m_TutorialButton.Get());
    return true;
}

void KitBagTutorial::Advance()
{
    // The kit bag raises the same events when no tutorial runs; without this test they would push
    // the state on.
    if (!m_IsRunning)
        return;
    FTUEState& state = GameManager::Instance()->GetUserProfile().singleplayerBuffFTUEState;
    state            = static_cast<FTUEState>(static_cast<int>(state) + 1);
    if (state == FTUEState::Ingamebuff_FTUEComplete)
        return Finish();

    const KitBagPanelView& kitBag = *GetComponent<KitBagPanelView>();
    // Step 0 is the info panel, odd steps open a slot, and even ones equip from its list. Step 3
    // gives 3 / 2 = 1, the second slot; step 4 then looks for an equip button.
    const int              step   = static_cast<int>(state) - static_cast<int>(FTUEState::Ingamebuff_InfoPanel);
    Button*                target = step % 2 == 1 ? &kitBag.GetSlotButton(step / 2) : kitBag.FindBestEquipButton();
    // Without an item to equip, no event could lead to the next step, so the tutorial ends here.
    if (!target)
        return Finish();
    ShowKitBagHint(step, *target);
    m_TutorialButton.Get()->GetGameObject().SetActive(false);
}

void KitBagTutorial::Leave()
{
    if (!m_IsRunning)
        return;
    if (KitBagPanelView& kitBag = *GetComponent<KitBagPanelView>(); kitBag.IsBuffPanelActive())
        kitBag.OnClosePanelClick();
    Finish();
}

void KitBagTutorial::Finish()
{
    GameManager& game                               = *GameManager::Instance();
    game.GetUserProfile().singleplayerBuffFTUEState = FTUEState::Ingamebuff_FTUEComplete;
    game.SaveUserProfileData();
    End();
    // Comes last, so that listeners find the state saved and the tutorial stopped.
    onFinished.Call();
}
