#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class UIWatchVideo;

// Runs the scene OlderPages: opens the prompts that its buttons ask for.
class OlderPages : public Component
{
    REFLECTED(OlderPages);

private:
    void OfferVideo();
    void LoadAdvert();

    Handle<UIWatchVideo> m_WatchVideo;
};
