/*
 * Lets the player name a team and choose its logo and jersey, either for a new team or to edit the
 * present one. OnShow decides which of the two it is, lists the choices and starts the first-time
 * guide if it is due. With the guide, OnNext leads through name, logo and jersey one at a time;
 * without it, all panels are open and OnNext finishes at once. The end is CreateTeam or SaveTeam,
 * both of which write through RankedDataUpdater.
 */
#include "online/team/TeamCreatorView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/RankedPlayerPicker.h"
#include "online/ranked/RankedSeason.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/KitPreview.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/guide/HighlightBox.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>
#include <numbers>
#include <numeric>

REFLECT(TeamCreatorView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_NameField);
    FIELD(m_LengthHint);
    FIELD(m_LettersHint);
    FIELD(m_Logo);
    FIELD(m_Kit);
    FIELD(m_JerseyName);
    FIELD(m_Panels);
    FIELD(m_NextBtnText);
    METHOD(ChangeLogo);
    METHOD(ChangeJersey);
    METHOD(OnNext);
}

namespace
{
constexpr int         FreeSet      = 1;
// A new name needs three letters, a changed one five.
constexpr std::size_t LeastLetters = 3, LeastEditedLetters = 5;
constexpr int         MostLetters = 14;

// Only ASCII letters, digits and the underscore pass. A space is refused, and so is an accented
// letter, whose UTF-8 bytes lie outside these ranges.
bool GetIsPlain(char letter)
{
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9') ||
           letter == '_';
}

void Tell(const std::string& words)
{
    GameManager::Instance()->showToastOnUiThread(words, false);
}

// An id that isn't in the list gives place 0, so the first choice is shown.
std::size_t FindPlace(const std::vector<int>& ids, int id)
{
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? 0 : static_cast<std::size_t>(found - ids.begin());
}

std::size_t Move(std::size_t place, int step, std::size_t count)
{
    // Steps around the ends. Adding the count first keeps a step back from going below zero in
    // unsigned numbers: with 5 choices, place 0 and step -1 give 4, and place 4 and step 1 give 0.
    return count == 0 ? 0 : (place + count + static_cast<std::size_t>(step)) % count;
}

void ReportTeam(const RankedUserModel& team)
{
    AnalyticsEvent::Instance().MultiplayerCreateTeam(team.name, fmt::format("Logo_{}", team.s_logo_id),
                                                     fmt::format("Uniform_MP_{}", team.s_jer_id));
    AnalyticsEvent::Instance().StarterPackReceived(true);
}

// Without arrows if the team owns only one.
void ShowArrows(const GameObject& choice, std::size_t count)
{
    // The parts are searched below the parent of the choice; one that doesn't exist is skipped.
    for (const char* name : { "Previous", "Next", "Words" })
        if (GameObject* object = choice.GetParent()->FindBelow(name))
            object->SetActive(count > 1);
}
}

void TeamCreatorView::OpenEditor(IUIStateMachine& menu)
{
    // OnShow reads this flag, so it has to be set before the view is shown.
    menu.SwitchState<TeamCreatorView>([](TeamCreatorView& view) { view.m_IsEditing = true; });
}

void TeamCreatorView::OnShow()
{
    // Without a saved team there is nothing to edit, so the view falls back to creating one. From
    // here on, a null model means a new team.
    const RankedUserModel* model = m_IsEditing ? RankedDataUpdater::Instance().GetModel() : nullptr;
    m_IsEditing                  = model != nullptr;
    backBtn.Get()->GetGameObject().SetActive(m_IsEditing);  // a new team must be created, so there is no way back
    m_NameField.Get()->SetLimit(MostLetters);
    m_NameField.Get()->SetText(model ? model->name : "");
    m_NameField.Get()->GetGameObject().FindBelow("Hint")->Get<Text>()->SetText(model ? "Change team name" : "Enter team name");
    ListChoices(model);
    ShowArrows(m_Logo.Get()->GetGameObject(), m_Logos.size());
    ShowArrows(m_Kit.Get()->GetGameObject(), m_Jerseys.size());
    m_LogoPlace       = FindPlace(m_Logos, model ? model->s_logo_id : -1);
    m_JerseyPlace     = FindPlace(m_Jerseys, model ? model->s_jer_id : -1);
    // These record whether the player has pressed an arrow, for the report in OnNext.
    m_HasChosenLogo   = false;
    m_HasChosenJersey = false;
    SetWords(m_HeaderText, model ? "Your team" : "Create your team");
    SetWords(m_NextBtnText, model ? "SAVE" : "CREATE");
    SetWords(m_LengthHint, fmt::format("At least {} characters", model ? LeastEditedLetters : LeastLetters));
    // A step of 0 only redraws. It draws the logo too, as ChangeJersey ends with ChangeLogo, so
    // both places must be set by now.
    ChangeJersey(0);

    const FTUEState progress = GameManager::Instance()->GetUserProfile().multiplayerFTUEState;
    // The overlay must exist before a guided step begins, because UpdateFTUEState uses it without
    // asking again.
    const bool      isGuided = !model && GuideOverlay::Find() &&
                          (progress == FTUEState::Multiplayer_WelcomeScreen || progress == FTUEState::Multiplayer_CreateTeam);
    // Comes after the button's words are set, since a guided step replaces them with NEXT.
    UpdateFTUEState(isGuided ? Step::Name : Step::None);
    if (!model)
        Ui::Get().focus.Set(m_NameField.Get());  // without a name the button only refuses
}

// A new team chooses from the free jerseys and logos; later the shop and the levels bring more. The ones in use are always in
// the list, even in a save of a version that didn't list them.
void TeamCreatorView::ListChoices(const RankedUserModel* team)
{
    m_Jerseys.clear();
    // For an existing team the jersey in use or any owned one passes; for a new team only those of
    // the free set do.
    for (const JerseyItemData& jersey : GameDataReader::Instance().jerseyData)
        if (team ? jersey.UID == team->s_jer_id || std::ranges::count(team->i_jer, jersey.UID) > 0 : jersey.Set == FreeSet)
            m_Jerseys.push_back(jersey.UID);
    if (team)
    {
        m_Logos = team->i_logos;
        if (std::ranges::count(m_Logos, team->s_logo_id) == 0)
            m_Logos.push_back(team->s_logo_id);
        return;
    }
    // A new team can choose every logo, with ids from 0 up to the count less one.
    m_Logos.resize(static_cast<std::size_t>(GetLogoCount()));
    std::iota(m_Logos.begin(), m_Logos.end(), 0);
}

void TeamCreatorView::OnHide()
{
    ResetFTUE();
}

// The game is closed during the guide.
void TeamCreatorView::OnDispose()
{
    // OnHide sets the step back to None, so this reports only a view that is disposed of in the
    // middle of a step. The number is that of the last step completed: in the jersey step, the
    // logo was reported as 4.
    if (m_Step == Step::Logo || m_Step == Step::Jersey)
        AnalyticsEvent::Instance().FTUEEvents(m_Step == Step::Logo ? "M_Step_3" : "M_Step_4", "Multi_FTUE", true, "", "");
}

void TeamCreatorView::OnClickBack()
{
    // Clearing the flag here keeps the next visit from being taken for an edit.
    if (std::exchange(m_IsEditing, false))
        return AnimatableState::OnClickBack();
    CommonUIHandler::Instance().ShowMessage("Back key functionality is not available here", false);
}

// Choosing

void TeamCreatorView::ChangeLogo(int step)
{
    m_LogoPlace = Move(m_LogoPlace, step, m_Logos.size());
    // Redrawing with step 0 doesn't count as a choice. Once set, the flag stays, even if the
    // player returns to the first logo.
    m_HasChosenLogo |= step != 0;
    // The logo is drawn together with the chosen jersey, which is why a change of jersey must
    // redraw it.
    ShowTeamLogo(m_Logo, m_Logos[m_LogoPlace], m_Jerseys.empty() ? -1 : m_Jerseys[m_JerseyPlace]);
}

void TeamCreatorView::ChangeJersey(int step)
{
    m_JerseyPlace = Move(m_JerseyPlace, step, m_Jerseys.size());
    m_HasChosenJersey |= step != 0;
    const auto& jerseys = GameDataReader::Instance().jerseyData;
    if (!m_Jerseys.empty())
    {
        m_Kit.Get()->ShowJersey(m_Jerseys[m_JerseyPlace]);
        m_Kit.Get()->FaceFront();
        // The search can't fail, since ListChoices took these ids from the same table.
        SetWords(m_JerseyName, std::ranges::find(jerseys, m_Jerseys[m_JerseyPlace], &JerseyItemData::UID)->Name);
    }
    ChangeLogo(0);
}

bool TeamCreatorView::UpdateTeamName(const std::string& name)
{
    // Comes before the shortcut for an unchanged name, so an old name with foul words is refused
    // as well.
    if (m_ProfanityChecker.FindFoulWords(name))
    {
        Orvel::UI::PopupBuilder::Reset()
            .SetTitle("Foul language")
            .SetDescription("Using foul language is prohibited, please change the team name")
            .SetButton("Ok")
            .Show();
        return false;
    }
    // A short old name may stay when only the logo changes.
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (m_IsEditing && team && team->name == name)
        return true;
    // Length is checked before letters, so a name that fails both turns only the length hint red.
    if (m_IsEditing && name.size() < LeastEditedLetters)
        RefuseName(name.empty() ? "Please provide a name for the team" : "Team name should have more than 5 characters",
                   m_LengthHint);
    else if (name.size() < LeastLetters)
        RefuseName("Team name should have atleast 3 characters", m_LengthHint);
    else if (!std::ranges::all_of(name, &GetIsPlain))
        RefuseName("Invalid team name", m_LettersHint);
    else
        return true;
    return false;
}

// The hint below the field says the same, so it turns red and shakes.
void TeamCreatorView::RefuseName(const std::string& reason, const Handle<Text>& hint)
{
    constexpr float Seconds = 1, ShakeUnits = 3, Shakes = 10;
    constexpr Color Refused{ 1, 0, 0, 1 }, Resting{ 0.5f, 0.5f, 0.5f, 1 };

    // During the guide there is no toast, only the red hint.
    if (m_Step == Step::None)
        Tell(reason);
    Text& words = *hint.Get();
    // The colour doubles as the mark of a running shake. A second shake would take the shifted
    // position as its home and leave the words displaced.
    if (words.GetColor() == Refused)  // still shaking
        return;
    words.SetColor(Refused);
    // The home position is captured once, before the first move. The swing shrinks as the part
    // grows and is 0 at the end, so the words come to rest where they began.
    const auto shake = [&words, home = words.GetRect().GetPosition()](double part, bool /*isFirst*/) {
        // Ten full waves over the whole time: at part 0.025 the turn is a quarter wave, and the
        // words stand 3 * 0.975 = 2.925 units to the side.
        const float turn = 2 * std::numbers::pi_v<float> * Shakes * static_cast<float>(part);
        words.GetRect().SetPosition(home + Vector2(ShakeUnits * (1 - static_cast<float>(part)) * std::sin(turn), 0));
    };
    // Restoring the grey at the end also lets the next refusal shake again.
    Tweens::Get().Start(Tween(
        shake, Seconds, { .ease = Ease::Linear, .target = &words, .onEnd = [&words, Resting] { words.SetColor(Resting); } }));
}

// Making the team

void TeamCreatorView::OnNext()
{
    const std::string name = m_NameField.Get()->GetText();
    // In the logo and jersey steps the name was already accepted, and its panel takes no input.
    if ((m_Step == Step::None || m_Step == Step::Name) && !UpdateTeamName(name))
        return;
    // Logo 7 reached with the arrows is reported as "7|custom", an untouched logo 0 as
    // "0|default".
    const auto getChoice = [](int id, bool isCustom) { return fmt::format("{}|{}", id, isCustom ? "custom" : "default"); };
    // The name and logo steps return once the next step is set up. Only the jersey step and the
    // unguided screen go on to save the team.
    switch (m_Step)
    {
    case Step::Name: ReportStep(3, name); return UpdateFTUEState(Step::Logo);
    case Step::Logo: ReportStep(4, getChoice(m_Logos[m_LogoPlace], m_HasChosenLogo)); return UpdateFTUEState(Step::Jersey);
    case Step::Jersey: ReportStep(5, getChoice(m_Jerseys[m_JerseyPlace], m_HasChosenJersey)); break;
    case Step::None: break;
    }
    if (m_IsEditing)
        SaveTeam(name);
    else if (!m_Jerseys.empty())
        CreateTeam(name);
}

// Saves the team together with its first players, so that there is never a team without players.
void TeamCreatorView::CreateTeam(const std::string& name)
{
    RankedUserModel team;
    // The table fills in the starting values, and the fields below overwrite what the player
    // chose. If it can't be loaded, nothing is saved and the screen stays open.
    if (!LoadTable("Data/RankedPlayerInitialValues", team))
        return Tell("Internal error, please try after sometime");
    const Account* user = Accounts::Instance().GetUser();
    team.userId         = user ? user->id : "";
    team.name           = name;
    team.s_logo_id      = m_Logos[m_LogoPlace];
    team.s_jer_id       = m_Jerseys[m_JerseyPlace];
    // The team owns just the logo and jersey it wears, so the ones in use are in the owned lists
    // from the start.
    team.i_logos        = { team.s_logo_id };
    team.i_jer          = { team.s_jer_id };
    // The inventory is empty because a new team has no players yet.
    RankedPlayerPicker picker(RankedDataUpdater::Instance().GetPlayerList(), {}, Random::Other());
    const RankedCards  players = picker.GetStarterPack();
    for (const RankedPlayerDatum* player : players)
        team.Add(player->ID, player->CardType);
    // The starter players are presented at the end of this method, so they aren't left waiting as
    // new ones.
    team.newPlayers.clear();
    team.curSeason = GetRankedSeason();
    RankedDataUpdater::Instance().CreateNewRankedModel(team);
    // The updater must have been given the new model before it is asked for the captain.
    RankedDataUpdater::Instance().GetOrCreateCaptain(RankedTeamType::RankedDefaultTeam);

    UserProfile& profile          = GameManager::Instance()->GetUserProfile();
    profile.isStarterPackReceived = true;
    // The guide's progress moves on only if the guide was running. Both changes to the profile
    // come before the save below.
    if (m_Step != Step::None)
        profile.multiplayerFTUEState = FTUEState::Multiplayer_StarterPack;
    GameManager::Instance()->SaveUserProfileData();
    ReportTeam(team);
    GeneratedCardsView::Open(*GetStateMachine(), players, "Your first players");
}

void TeamCreatorView::SaveTeam(const std::string& name)
{
    // Adds an id to the owned list unless it is there, and returns it, so what the team wears is
    // also owned and no id is entered twice.
    const auto own = [](std::vector<int>& owned, int id) {
        if (std::ranges::count(owned, id) == 0)
            owned.push_back(id);
        return id;
    };
    RankedDataUpdater::Instance().Change([&](RankedUserModel& team) {
        team.name      = name;
        team.s_logo_id = own(team.i_logos, m_Logos[m_LogoPlace]);
        team.s_jer_id  = own(team.i_jer, m_Jerseys[m_JerseyPlace]);
    });
    ReportTeam(*RankedDataUpdater::Instance().GetModel());
    // The editing flag is still set here, so this really leaves the screen instead of showing the
    // message about the back key.
    OnClickBack();
}

// First-time guidance

void TeamCreatorView::UpdateFTUEState(Step step)
{
    // The step is the index into both these hints and m_Panels, so the three must keep the same
    // order.
    constexpr std::array Hints{ "FTUE_Multiplayer_CreateTeam", "FTUE_Multiplayer_ChooseLogo", "FTUE_Multiplayer_ChooseKit" };
    constexpr float      Faded = 0.35f;

    m_Step             = step;
    // ReportStep measures from this moment, so a finished step must be reported before the next
    // one is set.
    m_StepStartSeconds = Clock::Get().GetRealSeconds();
    for (std::size_t i = 0; i < m_Panels.size(); ++i)
    {
        // Without a step all panels are on; with one, only its own panel is bright and takes
        // input.
        const bool isOn = step == Step::None || static_cast<int>(i) == static_cast<int>(step);
        m_Panels[i].Get()->SetAlpha(isOn ? 1 : Faded);
        m_Panels[i].Get()->SetTakesInput(isOn);
    }
    // None has no hint or panel of its own, so it must not reach the lookups below.
    if (step == Step::None)
        return;
    SetWords(m_NextBtnText, step == Step::Jersey ? "CREATE" : "NEXT");
    Button& next = *m_NextBtnText.Get()->GetGameObject().GetInParents<Button>();
    PointerWatch::Get().OnMeaningChanged(next);  // the second tap of a double tap doesn't confirm the next choice
    GuideOverlay& guide = *GuideOverlay::Find();
    guide.ShowHint(Hints[static_cast<std::size_t>(step)], FTUEInstructionAnchor::BottomLeft);
    // Only the name step points at the field; in the others the guide points at the button.
    guide.PointAt(step == Step::Name ? m_NameField.Get()->GetGameObject() : next.GetGameObject());
    Extensions::AddHighlightBox(m_Panels[static_cast<std::size_t>(step)].Get()->GetGameObject());
}

void TeamCreatorView::ResetFTUE()
{
    // If no step was on, this view has shown no hint, so the overlay is left alone and needn't
    // exist.
    if (std::exchange(m_Step, Step::None) == Step::None)
        return;
    GuideOverlay::Find()->Hide();
}

void TeamCreatorView::ReportStep(int number, const std::string& choice)
{
    // The time is what the player spent on this step, in real seconds.
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("M_Step_{}", number), "Multi_FTUE", false, choice,
                                          fmt::format("{}", Clock::Get().GetRealSeconds() - m_StepStartSeconds));
}
