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

// A player in the list of choices. If he can't be chosen, the row says why.
class PlayerSelectionRow : public Component
{
    REFLECTED(PlayerSelectionRow);

public:
    struct Content
    {
        int                     place = -1;  // in the eleven
        std::string             name;
        std::string             note;
        std::string             value;
        Defines::PlayerCategory category    = Defines::PlayerCategory::kNone;
        bool                    isAvailable = true;
    };
    void Show(const Content& content);
    void SetChosen(bool isChosen, const std::string& tag = {});  // `tag`, like "STRIKER", replaces the value

    int GetPlace() const { return m_Content.place; }

    Listeners<int> onTapped;  // with the player's place

private:
    void OnClick();

    Handle<Icon>       m_Sign;
    Handle<Text>       m_PlayerName;
    Handle<Text>       m_Note;
    Handle<Text>       m_Value;
    Handle<GameObject> m_ChosenMark;

    Content m_Content;
};
