/*
 * Passes fixed texts to two prompts, a video offer tied to the store's coin placement and an
 * ad-loading notice given 4 seconds, and keeps no state between clicks.
 */
#include "frontend/older/OlderPages.h"

#include "core/defines/AdPlacement.h"
#include "engine/reflection/Reflect.h"
#include "frontend/older/VideoPrompts.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(OlderPages)
{
    FIELD(m_WatchVideo);
    METHOD(OfferVideo);
    METHOD(LoadAdvert);
}

void OlderPages::OfferVideo()
{
    m_WatchVideo.Get()->showWatchVideoPopup("Free coins", "Watch a video for a prize.", ToText(AdPlacement::Store_Coins));
}

void OlderPages::LoadAdvert()
{
    constexpr float ShownSeconds = 4;
    ResuableUIContainer::Show<AdLoadingPopup>()->UpdateView("Please wait, loading ad..", true, ShownSeconds, true);
}
