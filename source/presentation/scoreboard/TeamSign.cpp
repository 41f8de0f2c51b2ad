#include "presentation/scoreboard/TeamSign.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/manager/GameManager.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

REFLECT(TeamSign)
{
    FIELD(m_Crest);
    FIELD(m_TeamName);
    FIELD(m_TeamColor);
}

namespace
{
// White words on it can be read: they are 4.5 times as bright, counted from the light that a screen reflects.
constexpr float MostLight = 1.05f / 4.5f - 0.05f;

const TeamInfo* FindTeam(int team)
{
    const GameManager* game = GameManager::Instance();
    return game ? game->GetTeamInfo(team) : nullptr;
}

float GetLight(const Color& color)
{
    const auto toLinear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * toLinear(color.red) + 0.7152f * toLinear(color.green) + 0.0722f * toLinear(color.blue);
}

Color DarkenForWhiteWords(Color color)
{
    while (GetLight(color) > MostLight)
        color = Lerp(color, { 0, 0, 0, color.alpha }, 0.03f);
    return color;
}
}

std::string GetTeamTitle(int team)
{
    const TeamInfo* info = FindTeam(team);
    return info ? Utf8::ToUpper(info->m_DisplayName) : "";
}

std::string GetTeamAbbreviation(int team)
{
    const TeamInfo* info = FindTeam(team);
    return info ? info->m_Abbreviation : "";
}

void TeamSign::Show(int team)
{
    SetWords(m_TeamName, GetTeamTitle(team));
    const TeamInfo* info = FindTeam(team);
    if (!info)
        return;
    if (Crest* crest = m_Crest.Get())
        crest->Set(info->GetTeamColor(), info->JerseyStripRGB(), info->m_LogoFileName);
    if (Image* surface = m_TeamColor.Get())
        surface->SetColor(DarkenForWhiteWords(info->GetTeamColor()));
}
