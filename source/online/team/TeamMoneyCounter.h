#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

#include <string_view>

class AnimateScore;
class TeamGainView;
class Text;

// The team's MC and MP: the part TeamMoney of UI/Ranked/Cards. Changes since the player last looked are counted up or down;
// gains are celebrated first.
class TeamMoneyCounter : public Component
{
    REFLECTED(TeamMoneyCounter);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Update();
    void Show(int balance, std::string_view key, const Handle<AnimateScore>& counter, const Handle<Text>& change);

    Routine     Celebrate(Handle<AnimateScore> counter, int from, int to);
    Routine     CountUp(Handle<AnimateScore> counter, int from, int to);
    static void Float(Text& words, int change);

    Handle<AnimateScore> m_CounterOfMC, m_CounterOfMP;
    Handle<Text>         m_ChangeOfMC, m_ChangeOfMP;
    Handle<TeamGainView> m_Celebration;
};
