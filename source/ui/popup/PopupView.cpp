/*
 * Runs the popup panel from filling to closing. Texts and buttons are set first; then Show
 * activates the canvas, starts the reveal animation and listens for the back key, which has an
 * effect only once that animation has ended. Hide merely starts the closing animation, and the end
 * of that one resets the panel, deactivates the canvas and clears m_IsShown. Buttons are reused:
 * they move between m_ExtractedButtons, the ones in use, and m_ButtonQueue, the idle ones.
 */
#include "ui/popup/PopupView.h"

#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "ui/framework/AnimatableUIComponentController.h"
#include "ui/framework/AnimationFields.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/widgets/UIGenericButton.h"

REFLECT(Orvel::UI::PopupView)
{
    Base<AbstractAnimatableView>();
    FIELD(m_TitleText);
    FIELD(m_DescriptionText);
    FIELD(m_Button);
    FIELD(m_Layouts);
    FIELD(m_Foot);
    FIELD(m_Head);
    FIELD(m_Seam);
}

namespace Orvel::UI
{
namespace
{
constexpr Color GoldSeam{ 1, 0.773f, 0.239f, 1 };
constexpr Color RedSeam{ 0.851f, 0.251f, 0.18f, 1 };

// Expects a label in capitals, as AddButton passes it: "Not now" arrives as "NOT NOW" and becomes
// LIGHTBLUE, while "YES" matches nothing and becomes BLUE.
ButtonType FindButtonType(const std::string& label)
{
    if (label == "NO" || label == "NOT NOW")
        return ButtonType::LIGHTBLUE;
    if (label == "NEW" || label == "RESUME" || label == "RETRY")
        return ButtonType::GREEN;
    return label == "CONTINUE" ? ButtonType::YELLOW : ButtonType::BLUE;
}
}

void PopupView::Reset()
{
    for (const Handle<UIGenericButton>& used : std::exchange(m_ExtractedButtons, {}))
        if (UIGenericButton* button = used.Get())
        {
            // Without this, a reused button would still run the answer of its earlier popup.
            button->GetButton()->onClick.Clear();
            button->GetGameObject().SetActive(false);
            m_ButtonQueue.push_back(used);
        }
    m_FirstFocus = nullptr;
    m_OnBack     = nullptr;
    SetTitle("");
    SetDescription("");
    SetIsFestive(false);
    // A pending HideAfter belongs to the old message and would otherwise close the next popup
    // early.
    CancelCalls(&PopupView::Hide);
    m_IsAnimatingFinished = false;
}

void PopupView::HideAfter(float seconds)
{
    CallLater(&PopupView::Hide, seconds);
}

void PopupView::SetIsFestive(bool isFestive)
{
    if (Image* head = m_Head.Get())
        head->SetLook(isFestive ? "PopupHeadGold" : "PopupHead");
    if (Graphic* seam = m_Seam.Get())
        seam->SetColor(isFestive ? GoldSeam : RedSeam);
}

void PopupView::SetTitle(std::string_view title)
{
    if (Text* text = m_TitleText.Get())
        text->SetText(Utf8::ToUpper(title));
}

void PopupView::SetDescription(std::string_view text)
{
    if (Text* description = m_DescriptionText.Get())
    {
        description->SetText(text);
        // An empty description is switched off as an object, not just left blank.
        description->GetGameObject().SetActive(!text.empty());
    }
}

// Hands out the sample itself first, then idle buttons, and clones only when none is idle. Three
// buttons on a fresh panel are the sample and two clones; after Reset all three are in the queue,
// and the next popup takes the second clone first.
UIGenericButton* PopupView::TakeButton()
{
    UIGenericButton* sample = m_Button.Get();
    if (!sample)
        return nullptr;
    // Once used, the sample is in one of these lists, so both are empty only before the first
    // button.
    if (m_ButtonQueue.empty() && m_ExtractedButtons.empty())
        return sample;
    if (!m_ButtonQueue.empty())
    {
        UIGenericButton* idle = m_ButtonQueue.back().Get();
        m_ButtonQueue.pop_back();
        return idle;
    }
    GameObject& copy = sample->GetGameObject().Clone(sample->GetGameObject().GetParent());
    copy.Get<Button>()->onClick.Clear();
    return copy.Get<UIGenericButton>();
}

void PopupView::AddButton(std::string_view label, std::function<void()> onClick)
{
    UIGenericButton* button = TakeButton();
    if (!button)
        return;

    const std::string capitals = Utf8::ToUpper(label);
    button->GetGameObject().SetActive(true);
    // Idle buttons come back in reverse order, so each is moved to the end to keep the order of
    // the AddButton calls.
    button->GetGameObject().SetAsLastSibling();
    button->SetUIButtonType(capitals, FindButtonType(capitals));
    button->GetButton()->onClick.Add(*this, std::move(onClick));
    m_ExtractedButtons.push_back(button);
    if (capitals == "RESUME")
        m_FirstFocus = button;
}

// Overrides the colours that FindButtonType chose, and also a focus on "RESUME". Needs at least
// one button in use, because it reads the last one.
void PopupView::EmphasiseLastButton()
{
    for (const Handle<UIGenericButton>& button : m_ExtractedButtons)
        button.Get()->UpdateButtonTypeUI(button == m_ExtractedButtons.back() ? ButtonType::BLUE : ButtonType::LIGHTBLUE);
    m_FirstFocus = m_ExtractedButtons.back();
}

// The panel must be a direct child of its canvas, since the parent is what gets switched on and
// off.
GameObject& PopupView::GetCanvas() const
{
    return *GetGameObject().GetParent();
}

void PopupView::Show(std::string_view layout)
{
    m_IsShown = true;
    PointerWatch::Get().Forget();  // the last popup's buttons are used again
    GetCanvas().SetActive(true);
    if (GameObject* layouts = m_Layouts.Get())
    {
        // The container is active only if it has the requested layout; the loop then leaves just
        // the child of that name active.
        layouts->SetActive(layouts->FindPath(layout) != nullptr);
        for (GameObject* one : layouts->GetChildren())
            one->SetActive(one->GetName() == layout);
    }
    if (GameObject* foot = m_Foot.Get())
        foot->SetActive(!m_ExtractedButtons.empty());
    AnimatableUIComponentController::Reveal(*this);
    HardwareBackButtonController::AddListener(*this);
}

void PopupView::Hide()
{
    // Stops listening at once, so a second press of the back key during the closing animation
    // doesn't come here. m_IsShown stays true until that animation ends.
    HardwareBackButtonController::RemoveListener(*this);
    if (m_IsShown)
        AnimatableUIComponentController::Conceal(*this);
}

void PopupView::ForceHide()
{
    HardwareBackButtonController::RemoveListener(*this);
    GetCanvas().SetActive(false);
    m_IsShown = false;
}

void PopupView::OnBackEvent()
{
    if (!m_IsAnimatingFinished || !m_IsSubscribedToBack)
        return;
    Hide();
    // Taking the handler out makes it run at most once, and the local copy survives a Reset made
    // by the handler itself. It runs after Hide, so that a popup it opens isn't closed again.
    if (const std::function<void()> handler = std::exchange(m_OnBack, {}))
        handler();
}

// A second quick tap on the last popup's button must not hit this one, so it takes no input until it is visible.
void PopupView::OnRevealAnimationStart()
{
    GetComponent<OpacityGroup>()->SetTakesInput(false);
}

void PopupView::OnRevealAnimationFinish()
{
    m_IsAnimatingFinished = true;
    // Keys and gamepads start on "Resume" or the safe answer, or else on the last one, which is harmless, too.
    if (!m_ExtractedButtons.empty())
        if (UIGenericButton* first = (m_FirstFocus ? m_FirstFocus : m_ExtractedButtons.back()).Get())
            Ui::Get().focus.Set(first->GetButton());
}

void PopupView::OnHideAnimationFinish()
{
    // Done only now, so that texts and buttons stay visible while the panel closes.
    Reset();
    GetCanvas().SetActive(false);
    m_IsShown = false;
    // The button that opened the popup may be gone, like a message whose gift has been claimed.
    Ui::Get().focus.Begin();
}
}
