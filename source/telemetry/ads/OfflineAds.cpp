/*
 * Keeps the list of the game's own adverts and plays one of them, chosen at random, on a reusable
 * screen. The remote configuration can add to the list, and missing pictures are then downloaded.
 * A run begins in UpdateView, which needs the screen to be shown already; it finds a usable
 * advert, sets the type, link and countdown and stores the caller's handler. OnFrame counts down,
 * and Finish judges the type and the remaining seconds before it calls the handler.
 */
#include "telemetry/ads/OfflineAds.h"

#include "core/logging/LoggerUtil.h"
#include "core/sound/SoundManager.h"
#include "core/util/MathUtilities.h"
#include "engine/Random.h"
#include "engine/app/Application.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/JsonResource.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/downloads/DLCFileManager.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

REFLECT_ENUM(OfflineAdType, None, Rewarded, Interstatial)

REFLECT(OfflineAdData)
{
    FIELD(name);
    FIELD(type);
    FIELD(enabled);
    FIELD(url);
}

REFLECT(OfflineAds)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Poster);
    FIELD(m_TimerText);
    FIELD(m_TimerRoot);
    FIELD(m_Install);
    FIELD(m_Close);
    FIELD(m_Seconds);
    METHOD(OpenLink);
}

namespace
{
std::string GetPosterPath(const OfflineAdData& ad)
{
    return "UI/Adverts/" + ad.name;
}

bool GetIsShipped(const OfflineAdData& ad)
{
    return Resources::Get().GetExists(GetPosterPath(ad) + ".scene");
}

// Makes the picture as large as possible without distorting it.
void ShowPicture(GameObject& poster, const std::shared_ptr<Texture>& picture)
{
    GameObject& object = GameObject::Create("Picture", &poster);
    const auto  size   = Vector2(static_cast<float>(picture->GetWidth()), static_cast<float>(picture->GetHeight()));
    const auto  room   = UiRect::Of(poster).GetSize() / size;
    // The smaller ratio limits the size. A picture of 1000 x 500 in a poster of 800 x 600 gives
    // ratios of 0.8 and 1.2, so it becomes 800 x 400.
    UiRect::Of(object).SetSize(size * std::min(room.x, room.y));
    RawImage& image = object.Add<RawImage>();
    image.SetTexture(picture);
    image.SetTakesHits(false);
}
}

void OfflineAds::OnInitialize()
{
    ReadJsonResource("Settings/HouseAds.json", m_OfflineAdData);
    DownloadNewAds();
    Application::Get().onQuitting.Add(this, &OfflineAds::Finish);  // so that an earned reward is still given
}

// New adverts are shown as soon as their pictures are downloaded.
void OfflineAds::DownloadNewAds()
{
    const std::string          config = RemoteConfigHandler::Instance().GetStringValue("OfflineAdsConfig");
    std::vector<OfflineAdData> ads;
    if (config.empty())
        return;
    if (const TextProblems problems = ReadJson(config, ads); !problems.empty())
        return Log::Warning(ToText(problems, "OfflineAdsConfig"));

    // Names are used as paths, so invalid ones are removed.
    std::erase_if(ads, [](const OfflineAdData& ad) { return !GetIsBareName(ad.name); });

    // Collected before the move below, after which the names in `ads` can't be relied on.
    std::vector<std::string> missing;
    for (const OfflineAdData& ad : ads)
        if (ad.enabled && !GetIsShipped(ad) && !DLCFileManager::Instance().isOfflineAdAvailable(ad.name))
            missing.push_back(ad.name);
    // Adverts without a picture are added too. FindAds checks for the files at each call, so they
    // take part once the download is there.
    std::ranges::move(ads, std::back_inserter(m_OfflineAdData));
    if (!missing.empty())
        DLCFileManager::Instance().downloadOfflineAdCreatives(missing);
}

// The pointers lead into m_OfflineAdData and are valid only until that list changes, so they are
// used at once and not stored.
std::vector<const OfflineAdData*> OfflineAds::FindAds(OfflineAdType type) const
{
    std::vector<const OfflineAdData*> found;
    for (const OfflineAdData& ad : m_OfflineAdData)
        if (ad.enabled && ad.type == type && (GetIsShipped(ad) || DLCFileManager::Instance().isOfflineAdAvailable(ad.name)))
            found.push_back(&ad);
    return found;
}

void OfflineAds::OnShow()
{
    LoggerUtil::Log("showing offline ad");
    SoundManager::Instance().PauseGameSound(*this);
}

bool OfflineAds::UpdateView(OfflineAdType type, ClosedHandler onAdClosed)
{
    // Ends an earlier advert that is still open, judged by its own type and remaining time, before
    // these are overwritten. Its handler is called too.
    Finish();
    if (!ShowAny(FindAds(type)))
    {
        Close();
        return false;
    }
    m_OnAdFinished = std::move(onAdClosed);
    m_Adtype       = type;
    m_Poster.Get()->GetOrAdd<Button>().SetIsInteractable(type == OfflineAdType::Interstatial && !m_Url.empty());
    m_SecondsLeft = m_Seconds;
    // A key must not cancel the reward by accident. Whoever wants to leave goes to the button.
    Ui::Get().focus.Set(nullptr);
    // Comes after the focus is cleared, because for an interstitial it gives the focus to the
    // close button at once.
    ShowTimeLeft();
    return true;
}

// Only when it is opened does a downloaded picture turn out to be damaged. Then another advert takes its place.
bool OfflineAds::ShowAny(std::vector<const OfflineAdData*> ads)
{
    while (!ads.empty())
    {
        const auto drawn = ads.begin() + MathUtilities::getIndexFromList(Random::Other().Part(), static_cast<int>(ads.size()));
        if (ShowPoster(**drawn))
            return true;
        ads.erase(drawn);
    }
    return false;
}

bool OfflineAds::ShowPoster(const OfflineAdData& ad)
{
    const std::shared_ptr<Template> look    = GetIsShipped(ad) ? Resources::Get().Load<Template>(GetPosterPath(ad)) : nullptr;
    const std::shared_ptr<Texture>  picture = look ? nullptr : DLCFileManager::Instance().GetOfflineAdCreative(ad.name);
    GameObject*                     poster  = m_Poster.Get();
    // Checked before the old content is removed, so a failed try leaves the poster and the link as
    // they were.
    if ((!look && !picture) || !poster)
        return false;
    for (GameObject* old : poster->GetChildren())
        old->Destroy();
    if (look)
        look->Instantiate(poster);
    else
        ShowPicture(*poster, picture);
    m_Url = ad.url;
    return true;
}

void OfflineAds::OnFrame()
{
    // The countdown only runs while the advert is fully visible.
    if (m_SecondsLeft <= 0 || isAnimating)
        return;
    // The text changes only when the rounded-up number does: 3.02 to 2.97 goes from 4 to 3, while
    // 2.97 to 2.92 changes nothing. A rewarded advert also gets its last update this way, from 1
    // to 0, and then stays open.
    const float before = std::ceil(m_SecondsLeft);
    m_SecondsLeft -= Clock::Get().GetUnscaledFrameSeconds();
    if (m_SecondsLeft <= 0 && m_Adtype == OfflineAdType::Interstatial)
        Close();
    else if (std::ceil(m_SecondsLeft) < before)
        ShowTimeLeft();
}

void OfflineAds::ShowTimeLeft()
{
    const bool isRewarded = m_Adtype == OfflineAdType::Rewarded;
    // An interstitial counts as over from the start, so its button is green and has the focus
    // right away.
    const bool isOver     = m_SecondsLeft <= 0 || !isRewarded;
    if (GameObject* timer = m_TimerRoot.Get())
        timer->SetActive(isRewarded);
    SetShown(m_Install, isRewarded && isOver && !m_Url.empty());
    if (Text* text = m_TimerText.Get())
        text->SetText(isOver ? "Reward earned" : fmt::format("Reward in {:.0f}", std::ceil(m_SecondsLeft)));
    if (UIGenericButton* close = m_Close.Get())
    {
        close->SetUIButtonType(!isRewarded ? "Go on"
                               : isOver    ? "Collect"
                                           : "Leave without it",
                               isOver ? ButtonType::GREEN : ButtonType::LIGHTBLUE);
        if (isOver)
            Ui::Get().focus.Set(close->GetButton());
    }
}

void OfflineAds::OpenLink()
{
    // For a rewarded advert, the install button appears only when the countdown is over, so
    // closing here still earns the reward.
    Machine::Get().OpenAddress(m_Url);
    Close();
}

void OfflineAds::OnHide()
{
    SoundManager::Instance().ResumeGameSound(*this);
}

// Reports the result only after closing, because the answer may be a popup or another advert.
void OfflineAds::OnHideAnimationFinish()
{
    Finish();
}

void OfflineAds::OnDispose()
{
    Finish();
}

void OfflineAds::Finish()
{
    // Worked out before the type is reset. Leaving a rewarded advert with 1.5 seconds to go gives
    // false, and so does every interstitial.
    const bool isWatched = m_Adtype == OfflineAdType::Rewarded && m_SecondsLeft <= 0;
    m_Adtype             = OfflineAdType::None;
    // Emptied before the call, so a handler that opens another advert, and so comes back here
    // through UpdateView, isn't called twice.
    if (const ClosedHandler closed = std::exchange(m_OnAdFinished, {}))
        closed(isWatched);
}
