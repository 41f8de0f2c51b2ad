#pragma once

namespace Orvel::UI
{
class StateMachine;
}

// Opens the player's next match of the tournament: resumes the saved one, or goes to the choice of the eleven.
void PlayNextFixture(Orvel::UI::StateMachine& screens);

// Whether all stadiums of the fixtures are on this device. If not, offers to download them.
bool hasStadiumsRequired();
