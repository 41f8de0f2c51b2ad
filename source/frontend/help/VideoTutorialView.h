#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

namespace Orvel::UI
{
// Links to video lessons on the web: four in English and the same in Hindi. Release.json has their addresses.
class VideoTutorialView : public AnimatableState
{
    REFLECTED(VideoTutorialView);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnVideo(int index);

    std::vector<Handle<GameObject>> m_Buttons;
};
}
