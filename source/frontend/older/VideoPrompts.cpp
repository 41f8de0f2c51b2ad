/*
 * Runs the prompts around rewarded adverts: an offer that starts a video, a message while an
 * advert loads, and a button that reports a missing network. The offer keeps its placement from
 * the moment it is shown until the player accepts. The loading message is driven by its caller
 * through UpdateView, which replaces the words, restarts the dots and may schedule the closing;
 * hiding it stops the dots.
 */
#include "frontend/older/VideoPrompts.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "frontend/older/NoticeDialogs.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "user/profile/InternetStatus.h"

REFLECT(UIWatchVideo)
{
    FIELD(m_HeaderText);
    FIELD(m_DescriptionText);
    METHOD(onCloseClicked);
    METHOD(onWatchvideoClicked);
}

REFLECT(AdLoadingPopup)
{
    Base<AbstractResuableUI>();
    FIELD(m_MessageText);
    FIELD(m_Background);
    FIELD(m_CloseButton);
}

REFLECT(AdBtnAnimation)
{
    METHOD(WatchAdNoEnergyPopup);
}

void AdBtnAnimation::WatchAdNoEnergyPopup()
{
    const InternetStatus status = GetInternetStatus();
    // A verification that is still pending counts as connected, so a player isn't told he is
    // offline before the check has ended.
    if (status != InternetStatus::NetVerified && status != InternetStatus::PendingVerification)
        NoticeDialogs::ShowNoInternetPopup();
}

void UIWatchVideo::showWatchVideoPopup(const std::string& header, const std::string& description, const std::string& placement)
{
    m_Placement = placement;
    SetWords(m_HeaderText, header);
    SetWords(m_DescriptionText, description);
    GetGameObject().SetActive(true);
}

void UIWatchVideo::OnEnable()
{
    // Listens only while the panel is enabled, so that a hidden offer gets no back events.
    Orvel::HardwareBackButtonController::AddListener(*this);
}

void UIWatchVideo::OnDisable()
{
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}

void UIWatchVideo::onCloseClicked()
{
    GetGameObject().SetActive(false);
}

void UIWatchVideo::onWatchvideoClicked()
{
    onCloseClicked();
    VYIronSourceManager::Instance().ShowRewardedVideo(m_Placement, {}, &VYIronSourceManager::OnAdAvalabilityStatus);
}

void AdLoadingPopup::OnShow()
{
    constexpr float SecondsToClose = 2;

    SetShown(m_CloseButton, false);
    Scheduler::Get().AfterReal(SecondsToClose, WhileAlive(*this, [this] { ShowCloseButton(); }));
}

void AdLoadingPopup::ShowCloseButton()
{
    SetShown(m_CloseButton, true);
}

void AdLoadingPopup::OnHide()
{
    Tweens::Get().Stop(std::exchange(m_Dots, TweenId::None));
    AbstractResuableUI::OnHide();
}

void AdLoadingPopup::ShowDots(const std::string& words)
{
    constexpr float MostDots = 3, Seconds = 0.5f;
    // The tween runs evenly from 0 to 3 and the cast drops the fraction: 0.4 gives no dot, 1.7
    // gives one and 2.9 gives two. The words are captured by value because the tween outlives this
    // call.
    const auto      show = [this, words](float dots) {
        m_MessageText.Get()->SetPlainText(words + std::string(static_cast<std::size_t>(dots), '.'));
    };
    m_Dots = Tweens::Get().Start([] { return 0.0f; }, MostDots, Seconds, show,
                                 { .ease = Ease::Linear, .loops = -1, .target = this });
}

void AdLoadingPopup::UpdateView(const std::string& message, bool blocksTouches, float autoHideSeconds, bool greyBackground)
{
    if (!GetIsActiveAndEnabled())
        return;
    if (message.empty())
        return Close();
    // The former dots stop first, or their tween would go on writing the old words over the new
    // message.
    Tweens::Get().Stop(std::exchange(m_Dots, TweenId::None));
    SetWords(m_MessageText, Utf8::ToUpper(message));
    // Two dots in a row start the animation; a single full stop doesn't.
    if (message.find("..") != std::string::npos)
        ShowDots(Language::Get().TranslateWords(Utf8::ToUpper(message)));
    m_Background.Get()->SetColor({ 0, 0, 0, greyBackground ? 0.8f : 0 });
    m_Background.Get()->SetTakesHits(blocksTouches);
    m_OverrideBack = blocksTouches;
    if (autoHideSeconds > 0)
        Scheduler::Get().AfterReal(autoHideSeconds, WhileAlive(*this, [this] { Close(); }));
}
