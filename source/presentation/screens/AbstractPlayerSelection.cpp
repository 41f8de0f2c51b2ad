#include "presentation/screens/AbstractPlayerSelection.h"

#include "core/events/Toasts.h"
#include "data/tables/PlayerDetails.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/PlayerFace.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(AbstractPlayerSelection)
{
    Base<MatchScreen>();
    FIELD(m_Team);
    FIELD(m_Rows);
    FIELD(m_SelectionInfoText);
    FIELD(m_OkButton);
    FIELD(m_ChosenRating);
    FIELD(m_Face);
    FIELD(m_ChosenName);
    FIELD(m_ChosenNote);
    FIELD(m_SkillNames);
    FIELD(m_SkillValues);
    FIELD(m_SkillBars);
    METHOD(OnButtonClick);
}

void AbstractPlayerSelection::OnInitialize()
{
    for (const Handle<PlayerSelectionRow>& row : m_Rows)
        if (row)
            row.Get()->onTapped.Add(this, &AbstractPlayerSelection::OnTapped);
}

void AbstractPlayerSelection::OnShow()
{
    m_HasChosen = false;
    m_Seen      = -1;
    MatchScreen::OnShow();
    // Next takes the focus by itself. Without a default choice it isn't there yet, and a gamepad begins at the first player.
    if (m_OkButton && !m_OkButton.Get()->GetIsActive() && !m_Rows.empty() && m_Rows.front())
        Ui::Get().focus.Offer(m_Rows.front().Get()->GetComponent<Control>());
    OnUpdate();
}

void AbstractPlayerSelection::OnUpdate()
{
    const Control*            focused = Ui::Get().focus.Get();
    const PlayerSelectionRow* row     = focused ? focused->GetComponent<PlayerSelectionRow>() : nullptr;
    const int                 place   = row ? row->GetPlace() : m_Chosen;
    const MatchInfo*          match   = FindMatch();
    if (match && place >= 0 && std::exchange(m_Seen, place) != place)
        ShowPlayer(*match, place);
}

void AbstractPlayerSelection::OnTapped(int place)
{
    m_HasChosen = true;
    OnSelectionRowClick(place);
}

void AbstractPlayerSelection::ChooseForPlayer()
{
    if (!std::exchange(m_HasChosen, true))
        Toasts::Raise(fmt::format("SELECTED THE FIRST AVAILABLE {} AS DEFAULT CHOICE.", GetDefaultChoice()), true);
    CompleteChoice();
    OnButtonClick();
}

bool AbstractPlayerSelection::GetHasPartners()
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetMatchTerms().GetHasPartners();
}

void AbstractPlayerSelection::ShowRows(const std::vector<PlayerSelectionRow::Content>& contents)
{
    for (std::size_t i = 0; i < m_Rows.size(); ++i)
        if (PlayerSelectionRow* row = m_Rows[i].Get())
        {
            row->GetGameObject().SetActive(i < contents.size());
            row->Show(i < contents.size() ? contents[i] : PlayerSelectionRow::Content{});
        }
}

void AbstractPlayerSelection::MarkRow(int place, bool isChosen, const std::string& tag)
{
    for (const Handle<PlayerSelectionRow>& row : m_Rows)
        if (row && row.Get()->GetPlace() == place)
            row.Get()->SetChosen(isChosen, tag);
}

void AbstractPlayerSelection::GoOnAfter(int place)
{
    const auto chosen = std::ranges::find_if(
        m_Rows, [&](const Handle<PlayerSelectionRow>& row) { return row && row.Get()->GetPlace() == place; });
    if (chosen == m_Rows.end() || Input::Get().GetLastDevice() == InputDevice::Pointer)
        return;
    std::vector<Handle<PlayerSelectionRow>> others(std::next(chosen), m_Rows.end());
    others.insert(others.end(), m_Rows.begin(), chosen);
    for (const Handle<PlayerSelectionRow>& row : others)
        if (Control* control = row ? row.Get()->GetComponent<Control>() : nullptr)
            if (control->GetIsActiveAndEnabled() && control->GetIsInteractable())
                return Ui::Get().focus.Reach(*control);
}

void AbstractPlayerSelection::ShowPrompt(std::string_view prompt, bool isComplete)
{
    const MatchInfo* match    = FindMatch();
    const bool       isOnline = match && match->laws.isOnline;  // there the timer tells enough
    const bool       isTapped = Input::Get().GetLastDevice() == InputDevice::Pointer;
    const char*      next     = isOnline ? "" : isTapped ? "TAP NEXT TO CONTINUE" : "PRESS NEXT TO CONTINUE";
    SetWords(m_SelectionInfoText, isComplete && m_HasChosen ? next : prompt);
    SetShown(m_OkButton, isComplete);
}

void AbstractPlayerSelection::ShowChosen(int team, const PlayerDetails& player, int rating, const std::string& note,
                                         const std::vector<Skill>& skills)
{
    if (PlayerFace* face = m_Face.Get())
        face->Show(team, player.ID);
    SetWords(m_ChosenRating, std::to_string(rating));
    SetWords(m_ChosenName, Utf8::ToUpper(player.Name));
    SetWords(m_ChosenNote, note);
    for (std::size_t i = 0; i < std::min({ skills.size(), m_SkillNames.size(), m_SkillValues.size(), m_SkillBars.size() }); ++i)
    {
        SetWords(m_SkillNames[i], skills[i].name);
        SetWords(m_SkillValues[i], fmt::format("{:.0f}", skills[i].percent));
        if (Image* bar = m_SkillBars[i].Get())
            bar->SetFillAmount(skills[i].percent / 100);
    }
}

void AbstractPlayerSelection::Confirm()
{
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->Continue();
}
