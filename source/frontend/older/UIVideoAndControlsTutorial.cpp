/*
 * Handles the tabs, the video buttons and the ways back of the older lessons screen, opening each
 * video at an address read from the release settings.
 */
#include "frontend/older/UIVideoAndControlsTutorial.h"

#include "core/settings/Release.h"
#include "engine/device/Machine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"

REFLECT(UIVideoAndControlsTutorial)
{
    FIELD(m_VideoPanel);
    FIELD(m_Help);
    METHOD(OnButtonClickForHeader);
    METHOD(OnButtonClickForVideoPanel);
    METHOD(OnBackButtonClick);
}

void UIVideoAndControlsTutorial::OnButtonClickForHeader(int tag)
{
    if (tag == 0)
        return SetShown(m_VideoPanel, true);
    GetGameObject().SetActive(false);
    SetShown(m_Help, true);
}

void UIVideoAndControlsTutorial::OnButtonClickForVideoPanel(int index)
{
    const std::vector<std::string> links = Release::Load().lessonVideos;
    // The range is checked before the index is used, so with two links an index of 2 opens nothing
    // and ends in the toast, just as a refused OpenAddress does.
    if (index < 0 || static_cast<std::size_t>(index) >= links.size() ||
        !Machine::Get().OpenAddress(links[static_cast<std::size_t>(index)]))
        Machine::Get().ShowToast("The video can't be opened");
}

void UIVideoAndControlsTutorial::OnBackButtonClick()
{
    GetGameObject().SetActive(false);
}

void UIVideoAndControlsTutorial::OnFrame()
{
    if (Input::Get().GetBackWentUp())
        OnBackButtonClick();
}
