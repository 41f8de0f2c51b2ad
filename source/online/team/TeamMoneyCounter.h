#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

class AnimateScore;
class Icon;
class Text;

// What the team has of MC and MP. Whatever came or went since the player last looked is counted before his eyes. The part TeamMoney of
// UI/Ranked/Cards.
class TeamMoneyCounter : public Component
{
    REFLECTED(TeamMoneyCounter);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Update();
    void Show(int balance, const char* key, const Handle<AnimateScore>& counter, const Handle<Text>& change);

    static Routine Fly(Icon& sign, int amount);  // to the counter, once it stands still

    Handle<AnimateScore> m_CounterOfMC, m_CounterOfMP;
    Handle<Text>         m_ChangeOfMC, m_ChangeOfMP;
};
