#pragma once

#include "online/four/TeamMatchUpView.h"

class ChoiceRow;

// Four players come together, in two teams of two. The first of each two chooses whose eleven is on the field.
class Mode2Pvs2PMatchUpView : public TeamMatchUpView
{
    REFLECTED(Mode2Pvs2PMatchUpView);

public:
    static constexpr int Overs = 5, Players = 4;

protected:
    void                 OnShow() override;
    void                 OnUpdate() override;
    void                 BeginAgreement() override;
    void                 TakeChoice(const SeatedPlayer& sender, const Protocol::Table& data) override;
    std::optional<Sides> GetSides() const override;

private:
    bool GetHasAllTeams() const;
    void AskForTeam();
    void OnNext();

    Handle<GameObject> m_TeamChoice;
    Handle<ChoiceRow>  m_TeamRow;

    std::map<UserTeam, UserTeamType> m_Chosen;  // by side, who brings the eleven
    float                            m_SecondsToChoose = 0;
    bool                             m_IsAsked         = false;
};
