/*
 * Offers a button for each video that has a link, and opens that link outside the screen. Buttons
 * and links are matched by index, and the menu music pauses from OnShow to OnHide.
 */
#include "frontend/help/VideoTutorialView.h"

#include "core/settings/Release.h"
#include "core/sound/SoundManager.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"

REFLECT(Orvel::UI::VideoTutorialView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Buttons);
    METHOD(OnVideo);
}

namespace Orvel::UI
{
// Stops the menu music, because a video has its own sound.
void VideoTutorialView::OnShow()
{
    SoundManager::Instance().StopMainMenuSound();
    const std::vector<std::string> links = Release::Load().lessonVideos;
    // There may be fewer links than buttons; those left over are hidden.
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
        SetShown(m_Buttons[i], i < links.size() && !links[i].empty());
}

void VideoTutorialView::OnHide()
{
    SoundManager::Instance().PlayMainMenuSound();
}

void VideoTutorialView::OnVideo(int index)
{
    const std::vector<std::string> links = Release::Load().lessonVideos;
    // The sign is checked before the cast. An index without a link does nothing, and the message
    // appears only when opening fails.
    if (index >= 0 && static_cast<std::size_t>(index) < links.size() &&
        !Machine::Get().OpenAddress(links[static_cast<std::size_t>(index)]))
        Machine::Get().ShowToast("The video can't be opened");
}
}
