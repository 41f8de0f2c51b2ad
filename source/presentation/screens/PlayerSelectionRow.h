#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string>

class Button;
class Icon;
class Image;
class Text;

// One player to choose, or one who can't be chosen and says why.
class PlayerSelectionRow : public Component
{
    REFLECTED(PlayerSelectionRow);

public:
    struct Content
    {
        int                     place = -1;  // in his eleven
        std::string             name;
        std::string             note;
        std::string             value;
        Defines::PlayerCategory category    = Defines::PlayerCategory::kNone;
        bool                    isAvailable = true;
    };
    void Show(const Content& content);
    void SetChosen(bool isChosen, const std::string& tag = {});  // "STRIKER" in place of his value

    int GetPlace() const { return m_Content.place; }

    Listeners<int> onTapped;  // his place

private:
    void OnClick() { onTapped.Call(m_Content.place); }

    Handle<Icon>       m_Sign;
    Handle<Text>       m_PlayerName;
    Handle<Text>       m_Note;
    Handle<Text>       m_Value;
    Handle<GameObject> m_ChosenMark;

    Content m_Content;
};
