#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/ui/Control.h"

#include <string>

class Image;
class Text;

// A line of text that the player types. If the text is refused, the reason is shown inside. With a gamepad, up and down change
// the letter before the caret, right adds one, and left removes one.
class InputField : public Control
{
public:
    const std::string& GetText() const { return m_Value; }
    void               SetText(std::string_view text);  // shortened to the limit
    void               SetLimit(int characters);        // 0: no limit
    int                GetLimit() const { return m_Limit; }
    void               SetIsSecret(bool isSecret);
    bool               GetIsTyping() const { return m_IsTyping; }

    Listeners<const std::string&> onChanged;
    Listeners<const std::string&> onSubmitted;  // by Enter, or when the focus moves away
    Listeners<const std::string&> onEntered;    // by Enter alone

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

    void TurnLetter(int steps);
    void Insert(std::string_view typed);
    void Erase(std::size_t firstCharacter, std::size_t count);
    void Change(std::string text);
    void Listen();
    void StopListening();
    bool GetIsBegun();
    void EndTyping();
    void Show();

    std::string Hide() const;

    std::string m_Value;
    std::string m_Refusal;
    int         m_Limit        = 0;
    bool        m_IsSecret     = false;  // for passwords: shows dots
    std::size_t m_CaretAt      = 0;      // index of the character after it
    bool        m_IsTyping     = false;
    bool        m_IsListening  = false;  // the window takes text for it
    float       m_BlinkSeconds = 0;

    Handle<Text>   m_Label;
    Handle<Text>   m_Hint;  // visible while the field is empty
    Handle<Text>   m_Note;  // the remaining characters, or the reason for refusing
    Handle<UiRect> m_Caret;
    std::string    m_CalmLook    = "Input";
    std::string    m_TypingLook  = "InputTyping";
    std::string    m_RefusedLook = "InputRefused";
};
