#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

#include <string_view>

class AnimateScore;
class Icon;
class Text;

// The team's MC and MP. Changes since the player last looked are counted up or down on the screen. The part TeamMoney of
// UI/Ranked/Cards.
class TeamMoneyCounter : public Component
{
    REFLECTED(TeamMoneyCounter);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Update();
    void Show(int balance, std::string_view key, const Handle<AnimateScore>& counter, const Handle<Text>& change);

    static Routine Fly(Icon& sign, int amount);  // flies to the counter, once that stands still

    Handle<AnimateScore> m_CounterOfMC, m_CounterOfMP;
    Handle<Text>         m_ChangeOfMC, m_ChangeOfMP;
};
