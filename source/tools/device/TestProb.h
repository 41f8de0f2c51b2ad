#pragma once

#include "core/util/Probability.h"
#include "engine/scenes/Component.h"

// Draws by weight, with and without the last result.
class TestProb : public Component
{
    REFLECTED(TestProb);

protected:
    void OnStart() override;

private:
    void Next();
    void NextExceptLast();  // the last result is removed from the table
    void NewOne();          // only this draw excludes the last result
    void Take(int index);

    Utils::Probability m_Probabilities;
    int                m_Last = 0;
};
