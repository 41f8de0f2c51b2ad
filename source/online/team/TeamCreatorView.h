#pragma once

#include "data/tables/ProfanityChecker.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Crest;
class InputField;
class Text;

// The first steps of a ranked team: its name, its logo and its kit. Its first players follow.
class TeamCreatorView : public Orvel::UI::AnimatableState
{
    REFLECTED(TeamCreatorView);

protected:
    void OnShow() override;

private:
    void ChangeLogo(int step);
    void ChangeJersey(int step);
    void CreateTeam();
    bool CheckName(const std::string& name);

    Handle<InputField> m_NameField;
    Handle<Crest>      m_Logo;
    Handle<Text>       m_JerseyName;

    ProfanityChecker m_ProfanityChecker;
    std::vector<int> m_Jerseys;  // those that everybody may have
    std::size_t      m_Jersey = 0;
    int              m_LogoId = 0;
};
