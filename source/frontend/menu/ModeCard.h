#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <string>

class Button;
class GameObject;
class Text;
struct UserProfile;

// A button of the home screen that leads into a mode. The name of its object is the card's name in ModeEntry and ModeGates.
class ModeCard : public Component
{
    REFLECTED(ModeCard);

public:
    const std::string& GetCard() const;
    Button&            GetButton() const;

    void Refresh(const UserProfile& profile);

private:
    void SetIsGrey(bool isGrey);

    Handle<Text>       m_Note;
    Handle<GameObject> m_Ribbon;
    Handle<Text>       m_RibbonText;
    Handle<GameObject> m_Lock;
    Handle<Text>       m_LockText;

    // The texts of the scene file, for modes without news.
    std::optional<std::string> m_UsualNote;
    std::optional<std::string> m_UsualRibbon;
};
