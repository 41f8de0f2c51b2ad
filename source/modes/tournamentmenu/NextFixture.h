#pragma once

namespace Orvel::UI
{
class StateMachine;
}

// Takes the player to his next match of the tournament: to the one that is under way, or to the choice of his eleven.
void PlayNextFixture(Orvel::UI::StateMachine& screens);

// Whether all grounds of the fixtures are on this device. If not, their download is offered.
bool hasStadiumsRequired();
