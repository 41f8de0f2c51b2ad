#pragma once

#include <string>

class GameObject;
class ModelPicture;
struct TeamInfo;

// How a ranked team looks on the field: its name, and a jersey of Data/JerseyItems. An unknown one gives the first.
TeamInfo MakeRankedTeam(const std::string& name, int jersey);

// The material of a bat with that sticker; the plain bat without one.
std::string GetRankedBat(int sticker);

// The team's captain puts it on, for a picture.
void DressCaptain(GameObject& model, int jersey);
void SetJersey(ModelPicture& picture, int jersey);  // while it is inactive
