/*
 * Fills and shows one shared popup through static calls, so the returned PopupBuilder objects hold
 * nothing and serve only for chaining. The state lives in the PopupView behind s_PopUp, whose
 * canvas is made on first use and kept across scenes. Calls that fill the popup go through Edit,
 * while those that close it or ask about it use FindPopup, which never creates one. Begin with
 * Reset and end with Show, because texts and buttons of an earlier use may remain.
 */
#include "ui/popup/PopupBuilder.h"

#include "core/defines/NetworkDefines.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Utf8.h"
#include "ui/framework/PlainLook.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/NoInternetView.h"
#include "ui/popup/PopupView.h"

namespace Orvel::UI
{
namespace
{
constexpr const char* LookPath    = "UI/Resuable/PopupCanvas";
constexpr int         CanvasOrder = 1000;

Handle<PopupView> s_PopUp;

GameObject& MakeCanvas()
{
    // If there is no such scene or it doesn't load, the plain canvas below is built instead. A
    // scene needs a PopupView below its root, because GetPopup dereferences what it finds there.
    if (Resources::Get().GetExists(std::string(LookPath) + ".scene"))
        if (const std::shared_ptr<Template> look = Resources::Get().Load<Template>(LookPath))
            return look->Instantiate();

    GameObject& canvas = GameObject::Create("PopupCanvas");
    canvas.Add<Canvas>().SetOrder(CanvasOrder);
    GivePlainLook(GameObject::Create("PopupPanel", &canvas).Add<PopupView>());
    return canvas;
}
}

PopupView* PopupBuilder::FindPopup()
{
    return s_PopUp.Get();
}

PopupView& PopupBuilder::GetPopup()
{
    if (!s_PopUp)
    {
        GameObject& canvas = MakeCanvas();
        canvas.KeepAcrossScenes();
        // Stays inactive until PopupView::Show, so filling a new popup doesn't display it half
        // done.
        canvas.SetActive(false);
        s_PopUp = canvas.GetBelow<PopupView>(true);
    }
    return *s_PopUp.Get();
}

PopupView& PopupBuilder::Edit()
{
    PopupView& popup = GetPopup();
    // Keeps one popup's ban on the back key from reaching the next. After
    // SubscribeToHardwareBackBtn(false).SetTitle("Exit") the key is allowed again, but
    // SetTitle("") never gets here and leaves the ban.
    popup.SetIsSubscribedToBack(true);
    return popup;
}

PopupBuilder PopupBuilder::Reset()
{
    Edit().Reset();
    return {};
}

PopupBuilder PopupBuilder::SetTitle(std::string_view title)
{
    if (!title.empty())
        Edit().SetTitle(title);
    return {};
}

PopupBuilder PopupBuilder::SetDescription(std::string_view text, bool isUpper)
{
    if (!text.empty())
        Edit().SetDescription(isUpper ? Utf8::ToUpper(text) : text);
    return {};
}

PopupBuilder PopupBuilder::SetButton(std::string_view label, std::function<void()> handler, AfterClick afterClick)
{
    Edit().AddButton(label, [handler = std::move(handler), afterClick] {
        // Closes first, so that a popup that the handler shows stays open.
        if (afterClick == AfterClick::Closes)
            Hide();
        if (handler)
            handler();
    });
    return {};
}

PopupBuilder PopupBuilder::SetSafeButton(std::string_view label, std::function<void()> handler)
{
    // The button must be added first, because EmphasiseLastButton works on the end of the list.
    SetButton(label, std::move(handler));
    Edit().EmphasiseLastButton();
    return {};
}

PopupBuilder PopupBuilder::SubscribeToHardwareBackBtn(bool isSubscribed)
{
    Edit().SetIsSubscribedToBack(isSubscribed);
    return {};
}

PopupBuilder PopupBuilder::SetBackHandler(std::function<void()> handler)
{
    Edit().SetBackHandler(std::move(handler));
    return {};
}

PopupBuilder PopupBuilder::HideAfter(float seconds)
{
    Edit().HideAfter(seconds);
    return {};
}

void PopupBuilder::Show()
{
    // Uses GetPopup instead of Edit, which would lift a ban on the back key just before the popup
    // appears.
    GetPopup().Show("");
}

void PopupBuilder::Hide()
{
    if (PopupView* popup = FindPopup())
        popup->Hide();
}

void PopupBuilder::ForceHide()
{
    if (PopupView* popup = FindPopup())
        popup->ForceHide();
}

bool PopupBuilder::IsPopupShown()
{
    const PopupView* popup = FindPopup();
    return popup && popup->GetIsShown();
}

void PopupBuilder::ShowNoInternetPopup(InternetStatus status)
{
    ResuableUIContainer::Show<NoInternetView>();
    NoInternetView::onInterrupt.Call(status, true);
}

void PopupBuilder::HideNoInternetPopup()
{
    // Without this check, listeners would be told of a connection even when no view had reported
    // its loss.
    if (!isNoInternetPopupActive())
        return;
    ResuableUIContainer::Hide<NoInternetView>();
    NoInternetView::onInterrupt.Call(InternetStatus::Connected, false);
}

bool PopupBuilder::isNoInternetPopupActive()
{
    return ResuableUIContainer::GetIsShown<NoInternetView>();
}
}
