/*
 * Fills the view that covers the screen: sets its text and the darkness of its backdrop, or hides
 * it when the message is empty.
 */
#include "ui/notices/FullScreenRaycastBlocker.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(Orvel::UI::FullScreenRaycastBlocker)
{
    Base<AbstractResuableUI>();
    FIELD(m_MessageText);
    FIELD(m_Blocker);
    FIELD(m_Box);
}

REFLECT(Orvel::UI::LoadAdFullScreenRaycastBlocker)
{
    Base<Orvel::UI::FullScreenRaycastBlocker>();
}

namespace Orvel::UI
{
void FullScreenRaycastBlocker::UpdateView(const std::string& message, float bgAlpha)
{
    if (message.empty())
        return ResuableUIContainer::Hide(*this);
    if (Image* blocker = m_Blocker.Get())
        blocker->SetColor({ 0, 0, 0, bgAlpha });
    if (Text* text = m_MessageText.Get())
        text->SetText(message);
    // Set on every update that shows something, because the view is reused: a box switched off for
    // a space has to return with the next real message.
    if (GameObject* box = m_Box.Get())
        box->SetActive(message != " ");
}
}
