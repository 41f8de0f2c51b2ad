/*
 * Writes the number of characters left in an input field to a text, on enabling and after each
 * change. It listens only while enabled; OnDisable removes what OnEnable added.
 */
#include "ui/widgets/InputFieldCharacterCounter.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"

REFLECT(InputFieldCharacterCounter)
{
    FIELD(m_CounterText);
}

void InputFieldCharacterCounter::OnEnable()
{
    if (InputField* field = GetComponent<InputField>())
    {
        field->onChanged.Add(this, &InputFieldCharacterCounter::UpdateView);
        // The field may have changed while this was disabled, so the counter can't wait for the
        // next change.
        UpdateView(field->GetText());
    }
}

void InputFieldCharacterCounter::OnDisable()
{
    if (InputField* field = GetComponent<InputField>())
        field->onChanged.Remove(this, &InputFieldCharacterCounter::UpdateView);
}

void InputFieldCharacterCounter::UpdateView(const std::string& text)
{
    const InputField* field = GetComponent<InputField>();
    // Counts characters, not bytes: with a limit of 10, Zoë leaves 7, though it takes 4 bytes in
    // UTF-8.
    if (Text* counter = m_CounterText.Get(); counter && field)
        counter->SetText(std::to_string(field->GetLimit() - static_cast<int>(Utf8::Count(text))));
}
