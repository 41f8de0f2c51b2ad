#pragma once

#include <string>
#include <vector>

class Director;
class GameObject;

// A scene that was started by itself lacks its tables and its tournament.
void PrepareStory();

// The people of the world cup's scenes stand below their director, under the names of their roles.
void BindCast(Director& director);

void DressCaptain(GameObject& model, int team, const std::vector<int>& eleven = {});  // of these players, or of all
void DressCoach(GameObject& model, int team);                                         // in the team's colours

// The lines that one scene says, by the numbers in its timeline.
struct DialogData
{
    std::vector<std::string> dialogs;
};
std::vector<std::string> LoadDialogs(const std::string& scene);

// "Line3", as a timeline's signal has it. Empty for anything else, which is silence.
std::string GetLine(const std::vector<std::string>& dialogs, std::string_view name);
