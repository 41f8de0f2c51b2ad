#pragma once

#include "data/tables/ProfanityChecker.h"
#include "ui/framework/AnimatableState.h"

#include <string>
#include <vector>

class Crest;
class InputField;
class KitPreview;
class OpacityGroup;
class Text;
struct RankedUserModel;

// Creates an online team: name, logo and jersey. Its first players follow. Later the same screen changes these.
class TeamCreatorView : public Orvel::UI::AnimatableState
{
    REFLECTED(TeamCreatorView);

public:
    static void OpenEditor(IUIStateMachine& menu);

    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    // A new player is guided through these steps.
    enum class Step { None = -1, Name, Logo, Jersey };

    void ListChoices(const RankedUserModel* team);
    void ChangeLogo(int step);
    void ChangeJersey(int step);
    void OnNext();
    void CreateTeam(const std::string& name);
    void SaveTeam(const std::string& name);
    bool UpdateTeamName(const std::string& name);
    void RefuseName(const std::string& reason, const Handle<Text>& hint);
    void UpdateFTUEState(Step step);
    void ResetFTUE();
    void ReportStep(int number, const std::string& choice);

    Handle<Text>                      m_HeaderText;
    Handle<InputField>                m_NameField;
    Handle<Text>                      m_LengthHint;
    Handle<Text>                      m_LettersHint;
    Handle<Crest>                     m_Logo;
    Handle<KitPreview>                m_Kit;
    Handle<Text>                      m_JerseyName;
    std::vector<Handle<OpacityGroup>> m_Panels;  // by Step
    Handle<Text>                      m_NextBtnText;

    bool             m_IsEditing = false;
    ProfanityChecker m_ProfanityChecker;
    std::vector<int> m_Logos;    // the ids that can be chosen
    std::vector<int> m_Jerseys;  // the same
    std::size_t      m_LogoPlace = 0, m_JerseyPlace = 0;
    bool             m_HasChosenLogo = false, m_HasChosenJersey = false;
    Step             m_Step             = Step::None;
    double           m_StepStartSeconds = 0;
};
