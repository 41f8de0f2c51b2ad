#pragma once

#include <string>
#include <vector>

class Director;
class GameObject;

// Loads the tables and a tournament, if the scene was started directly.
void PrepareStory();

// Assigns the models to the roles of the scene: they are children of the director, with the names of their roles.
void BindCast(Director& director);

void DressCaptain(GameObject& model, int team, const std::vector<int>& eleven = {});  // of these players, or of all
void DressCoach(GameObject& model, int team);                                         // in the team's colours

// The spoken lines of one scene. The timeline uses their numbers.
struct DialogData
{
    std::vector<std::string> dialogs;
};
std::vector<std::string> LoadDialogs(const std::string& scene);

// `name` is "Line3", as in a timeline's signal. Empty, which is silence, for anything else.
std::string GetLine(const std::vector<std::string>& dialogs, std::string_view name);
