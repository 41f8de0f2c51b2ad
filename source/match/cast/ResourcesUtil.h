#pragma once

#include "core/defines/MatchDefines.h"

#include <memory>
#include <string>
#include <string_view>

class Texture;

// Where the pictures of jerseys, logos and faces are.
namespace ResourcesUtil
{
inline constexpr std::string_view FallbackJersey = "Textures/Player/Jersey/1024_N/Uniform_MP_3";

bool GetIsJerseyFolder(std::string_view folder);  // whether any mode looks for jerseys there, in Textures/

// In the folder of the current mode. The team's type only matters in a quick match and a super over.
std::string GetPlayerJerSey(std::string_view fileName, Defines::TeamType teamType);

// A team without a jersey for this mode wears its usual one; a team without any wears the fallback.
std::shared_ptr<Texture> GetPlayerJerseyTexture(std::string_view fileName, Defines::TeamType teamType);
std::shared_ptr<Texture> GetWhitesTexture(std::string_view fileName);

std::string GetTeamLogo(std::string_view logoName);
std::string GetPlayerFaceTexture(std::string_view fileName);
}
