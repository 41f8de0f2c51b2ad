#pragma once

#include "online/four/TeamMatchUpView.h"

// Four players come together, in two teams of two. For each team the eleven of its first player is on the field.
class Mode2Pvs2PMatchUpView : public TeamMatchUpView
{
    REFLECTED(Mode2Pvs2PMatchUpView);

public:
    static constexpr int Overs = 5, Players = 4;

protected:
    void                 BeginAgreement() override;
    void                 TakeChoice(const SeatedPlayer&, const Protocol::Table&) override {}
    std::optional<Sides> GetSides() const override;
};
