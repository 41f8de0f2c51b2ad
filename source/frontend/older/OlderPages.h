#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class UIWatchVideo;

// The controller of the scene OlderPages: its buttons open the older prompts.
class OlderPages : public Component
{
    REFLECTED(OlderPages);

private:
    void OfferVideo();
    void LoadAdvert();

    Handle<UIWatchVideo> m_WatchVideo;
};
