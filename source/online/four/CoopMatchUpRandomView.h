#pragma once

#include "online/four/TeamMatchUpView.h"

class CoopTeamChoice;

// Two partners come together against the computer. The first of them chooses both teams.
class CoopMatchUpRandomView : public TeamMatchUpView
{
    REFLECTED(CoopMatchUpRandomView);

public:
    static constexpr int Overs = 20;

protected:
    void                 OnInitialize() override;
    void                 OnShow() override;
    void                 BeginAgreement() override;
    void                 TakeChoice(const SeatedPlayer& sender, const Protocol::Table& data) override;
    std::optional<Sides> GetSides() const override { return m_Sides; }

private:
    void OnChosen();

    Handle<CoopTeamChoice> m_TeamChoice;
    std::optional<Sides>   m_Sides;
};
