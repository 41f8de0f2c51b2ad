#pragma once

#include "core/util/Probability.h"
#include "engine/scenes/Component.h"

// Draws by weight, with and without the last one.
class TestProb : public Component
{
    REFLECTED(TestProb);

protected:
    void OnStart() override;

private:
    void Next();
    void NextExceptLast();  // which is out of the table from now on
    void NewOne();          // anything but the last, this time
    void Take(int index);

    Utils::Probability m_Probabilities;
    int                m_Last = 0;
};
