#include "presentation/screens/PlayerSelectionRow.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "presentation/scoreboard/ScoreCardRows.h"
#include "ui/SceneParts.h"

REFLECT(PlayerSelectionRow)
{
    FIELD(m_Sign);
    FIELD(m_PlayerName);
    FIELD(m_Note);
    FIELD(m_Value);
    FIELD(m_ChosenMark);
    METHOD(OnClick);
}

void PlayerSelectionRow::OnClick()
{
    PointerWatch::Get().OnMeaningChanged(*GetComponent<Button>());  // the next tap takes the choice back
    onTapped.Call(m_Content.place);
}

void PlayerSelectionRow::Show(const Content& content)
{
    m_Content = content;
    if (Icon* sign = m_Sign.Get())
        sign->SetIcon(GetCategorySign(content.category));
    SetWords(m_PlayerName, Utf8::ToUpper(content.name));  // as on the score card
    SetWords(m_Note, content.note);
    if (Button* button = GetComponent<Button>())
        button->SetIsInteractable(content.isAvailable);
    SetChosen(false);
}

void PlayerSelectionRow::SetChosen(bool isChosen, const std::string& tag)
{
    SetShown(m_ChosenMark, isChosen);
    SetWords(m_Value, tag.empty() ? m_Content.value : tag);
}
