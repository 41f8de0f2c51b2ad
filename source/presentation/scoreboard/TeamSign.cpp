#include "presentation/scoreboard/TeamSign.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/ColorText.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "ui/Crest.h"
#include "user/manager/GameManager.h"

using Defines::TeamType;

REFLECT(TeamSign)
{
    OPTIONAL_FIELD(m_Crest);
    OPTIONAL_FIELD(m_TeamName);
    OPTIONAL_FIELD(m_TeamColor);
    FIELD(m_IsShort);
}

namespace
{
// The brightest background on which white text is readable, with a contrast of 4.5.
constexpr float MostLight = 1.05f / 4.5f - 0.05f;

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
    const std::optional<TeamInfo> info = FindTeam(team);
    return info ? GetTeamTitle(*info) : "";
}

std::string GetTeamTitle(const TeamInfo& team)
{
    const std::string title = Utf8::ToUpper(team.m_DisplayName);
    if (!Language::GetIsRunning() || team.m_TeamType == TeamType::RANKED)  // a player's own team keeps its name
        return title;
    // "Gems" is also a currency, so the names of clubs have their own terms.
    const std::string club = "CLUB_" + title;
    return Language::Get().GetHasTerm(club) ? Language::Get().Translate(club) : Language::Get().TranslateWords(title);
}

std::string GetTeamAbbreviation(int team)
{
    const std::optional<TeamInfo> info = FindTeam(team);
    return info ? info->m_Abbreviation : "";
}

std::optional<Color> GetTeamColor(int team)
{
    const std::optional<TeamInfo> info = FindTeam(team);
    return info ? std::optional(info->GetTeamColor()) : std::nullopt;
}

void ShowCrest(const Handle<Crest>& crest, int team)
{
    if (const std::optional<TeamInfo> info = FindTeam(team))
        ShowCrest(crest, *info);
}

void ShowCrest(const Handle<Crest>& crest, const TeamInfo& team)
{
    if (crest)
        crest.Get()->Set(team.GetTeamColor(), team.JerseyStripRGB(), team.m_Sign);
}

Color GetTeamBackdrop(int team)
{
    return DarkenForWhiteWords(GetTeamColor(team).value_or(Color()));
}

void TeamSign::Show(int team)
{
    if (Text* name = m_TeamName.Get())
        name->SetPlainText(m_IsShort ? GetTeamAbbreviation(team) : GetTeamTitle(team));
    if (Crest* crest = m_Crest.Get())
        crest->SetEnabled(FindTeam(team).has_value());  // without a team, it would keep the last one's
    ShowCrest(m_Crest, team);
    if (const std::optional<Color> color = GetTeamColor(team); color && m_TeamColor)
        m_TeamColor.Get()->SetColor(DarkenForWhiteWords(*color));
}
