/*
 * Shared groundwork for the story scenes: it makes sure that tables and a tournament type are
 * there, binds models to timeline roles, dresses the captain and the coach, and reads the spoken
 * lines. PrepareStory belongs before the dressing, which looks up teams and players. LoadDialogs
 * gives a scene its list of lines, from which GetLine then picks one by the name in a timeline
 * signal.
 */
#include "modes/worldcup/StoryCast.h"

#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/Words.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/PlayerLook.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/worldcup/SquadRules.h"
#include "user/manager/GameManager.h"

REFLECT(DialogData)
{
    FIELD(dialogs);
}

namespace
{
// Faces that are old enough for a coach, by the team's region.
constexpr std::array AsianTeams{ 2, 4, 6, 9, 10 };
constexpr std::array asianCoachfaces{ 2, 12, 23 };
constexpr std::array englishCoachfaces{ 6, 17 };

// The lowest CaptainPriority wins, and on a tie the earlier candidate. An empty eleven admits
// everybody; if nobody fits, the result is null. It points into `candidates`, which must outlive
// it.
const PlayerDetails* ChooseCaptain(const std::vector<PlayerDetails>& candidates, const std::vector<int>& eleven)
{
    const PlayerDetails* captain = nullptr;
    for (const PlayerDetails& player : candidates)
        if ((eleven.empty() || std::ranges::count(eleven, player.ID)) &&
            (!captain || player.CaptainPriority < captain->CaptainPriority))
            captain = &player;
    return captain;
}

void DressAs(GameObject& model, const PlayerDetails& player, int team)
{
    if (const TeamInfo* info = GameManager::Instance()->GetTeamInfo(team))
        Dress(model, player, TeamLook::MakeOwn(*info, false));
    // Comes after Dress, so that the bare head is the final state, and also applies when the team
    // is unknown.
    PutOn(model, Headgear::None);
}
}

void PrepareStory()
{
    // Tables that are already loaded are kept, so this can be called at the start of each scene.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    if (!GameManager::Instance()->isTournament())
        Tournaments::Instance().setTournamentType(TournamentType::WORLD_CUP_2023);
}

void BindCast(Director& director)
{
    // A role without a child of that name keeps the binding it has.
    for (const std::string& role : director.GetTrackNames())
        if (GameObject* person = director.GetGameObject().FindBelow(role))
            director.Bind(role, person);
}

void DressCaptain(GameObject& model, int team, const std::vector<int>& eleven)
{
    // Kept in a local variable because the captain below is a pointer into it.
    const std::vector<PlayerDetails> candidates = GetSquadCandidates(team);
    // Without a suitable player the model keeps its present look.
    if (const PlayerDetails* captain = ChooseCaptain(candidates, eleven))
        DressAs(model, *captain, team);
}

void DressCoach(GameObject& model, int team)
{
    const std::span<const int> faces =
        std::ranges::count(AsianTeams, team) ? std::span<const int>(asianCoachfaces) : std::span<const int>(englishCoachfaces);
    // The coach isn't in the tables, so a default player with nothing but a face stands in for
    // him.
    PlayerDetails coach;
    // Relies on Int leaving out its upper bound: three faces need an index from 0 to 2.
    coach.FaceMap = faces[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(faces.size())))];
    DressAs(model, coach, team);
}

std::vector<std::string> LoadDialogs(const std::string& scene)
{
    // If nothing is loaded the list stays empty, and GetLine then answers every name with silence.
    DialogData lines;
    (void)LoadTable("Data/WorldCup/" + scene, lines);  // a failure is logged there
    return lines.dialogs;
}

std::string GetLine(const std::vector<std::string>& dialogs, std::string_view name)
{
    constexpr std::string_view Prefix = "Line";
    // Numbers count from 0, so "Line3" is the fourth entry. "Line" without a number, or another
    // prefix, becomes -1 and fails the range check below.
    const int                  line = name.starts_with(Prefix) ? ReadNumber<int>(name.substr(Prefix.size())).value_or(-1) : -1;
    return line >= 0 && line < std::ssize(dialogs) ? dialogs[static_cast<std::size_t>(line)] : "";
}
