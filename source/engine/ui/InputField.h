#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/ui/Control.h"

#include <string>

class Image;
class Text;

// One line that the player types. A reason for refusing what stands there is shown inside. With a gamepad, up and down turn the
// letter before the caret, right adds one, and left takes one away.
class InputField : public Control
{
public:
    const std::string& GetText() const { return m_Value; }
    void               SetText(std::string_view text);  // cut at the limit
    void               SetLimit(int characters);        // 0: none
    int                GetLimit() const { return m_Limit; }
    void               SetRefusal(std::string_view reason);  // empty: it is fine; typing takes it away
    bool               GetIsTyping() const { return m_IsTyping; }

    Listeners<const std::string&> onChanged;
    Listeners<const std::string&> onSubmitted;  // Enter, or the focus went elsewhere

    bool GetReadsKeys() const override { return m_IsTyping; }
    bool Steer(Vector2 direction) override;
    void OnFocusedFrame() override;
    void OnFocusChanged(bool isFocused) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnPressed() override;

private:
    REFLECTED(InputField);

    void RunPad();
    void TurnLetter(int steps);
    void Insert(std::string_view typed);
    void Erase(std::size_t firstCharacter, std::size_t count);
    void Change(std::string text);
    void EndTyping();
    void Show();

    std::string m_Value;
    std::string m_Refusal;
    int         m_Limit        = 0;
    bool        m_IsSecret     = false;  // a password: shown as dots
    std::size_t m_CaretAt      = 0;      // before which character
    bool        m_IsTyping     = false;
    float       m_BlinkSeconds = 0;
    float       m_TurnSeconds  = 0;  // how long a gamepad has been turning the letter

    Handle<Text>   m_Label;
    Handle<Text>   m_Hint;  // seen while nothing is typed
    Handle<Text>   m_Note;  // how many characters are left, or why it is refused
    Handle<UiRect> m_Caret;
    std::string    m_CalmLook    = "Input";
    std::string    m_TypingLook  = "InputTyping";
    std::string    m_RefusedLook = "InputRefused";
};
