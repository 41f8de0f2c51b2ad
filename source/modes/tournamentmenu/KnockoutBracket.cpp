#include "modes/tournamentmenu/KnockoutBracket.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/Strokes.h"

using namespace TournamentFactory;

REFLECT(KnockoutBracket)
{
    Base<Graphic>();
    FIELD(m_SampleBox);
}

namespace
{
// The place of a match, in parts of the width and height, and the next match of its winner.
struct BracketPlace
{
    float x, y;
    int   next      = -1;  // -1: it is the final
    int   loserNext = -1;  // the next match of its loser, if he has a second chance
};

constexpr BracketPlace FourPlayoffs[] = { { 0, 0.15f, 3, 2 }, { 0, 0.85f, 2 }, { 0.5f, 0.62f, 3 }, { 1, 0.3f } };

// A ladder: the two lowest teams begin, and each winner meets the next higher one.
BracketPlace GetStep(int match, int count)
{
    const float part = static_cast<float>(match) / static_cast<float>(count - 1);
    return { part, 1 - part, match + 1 < count ? match + 1 : -1 };
}

std::vector<BracketPlace> GetTree(int count)
{
    std::vector<BracketPlace> places;
    int                       rounds = 0;
    for (int left = count; left > 0; left /= 2)
        ++rounds;
    // Four quarter-finals only fit if the first and the last box touch the edges.
    const int   firstRound = (count + 1) / 2;
    const float spread     = firstRound > 2 ? static_cast<float>(firstRound) / static_cast<float>(firstRound - 1) : 1;
    for (int round = 0, first = 0; round < rounds; ++round)
    {
        const int inRound = (count + 1) >> (round + 1);
        for (int i = 0; i < inRound; ++i)
            places.push_back({ rounds < 2 ? 0.5f : static_cast<float>(round) / static_cast<float>(rounds - 1),
                               0.5f + ((static_cast<float>(i) + 0.5f) / static_cast<float>(inRound) - 0.5f) * spread,
                               round + 1 < rounds ? first + inRound + i / 2 : -1 });
        first += inRound;
    }
    return places;
}

std::vector<BracketPlace> GetPlaces(KnockoutType type, int count)
{
    if (count == 1)
        return { { 0.22f, 0.5f } };
    if (type == KnockoutType::Qualifier && count == std::ssize(FourPlayoffs))
        return { std::begin(FourPlayoffs), std::end(FourPlayoffs) };
    if (type == KnockoutType::Eliminator)
        return GetTree(count);
    std::vector<BracketPlace> steps;
    for (int match = 0; match < count; ++match)
        steps.push_back(GetStep(match, count));
    return steps;
}

void ShowSide(GameObject& box, std::string_view name, int team, int winner, bool isUsers)
{
    constexpr Color Own{ 0.286f, 0.839f, 0.953f, 1 }, White{ 1, 1, 1, 1 }, Beaten{ 0.663f, 0.729f, 0.784f, 1 };

    GameObject& side  = *box.FindBelow(name);
    Text&       label = *side.FindBelow("TeamName")->Get<Text>();
    label.SetText(team < 0 ? "TBD" : GetTeamTitle(team));  // the whole name, as in the points table
    label.SetColor(isUsers ? Own : team < 0 || (winner >= 0 && winner != team) ? Beaten : White);
    GameObject& crest = *side.FindBelow("Crest");
    crest.SetActive(team >= 0);
    ShowCrest(crest.Get<Crest>(), team);
    side.FindBelow("Winner")->SetActive(team >= 0 && winner == team);
}
}

bool KnockoutBracket::GetHasLoneFinal(const TournamentPrefs& run)
{
    return std::ranges::count(run.fixtures, TournamentStage::KnockOut, &Match::stage) == 1;
}

void KnockoutBracket::Show(const TournamentPrefs& run)
{
    std::vector<std::size_t> matches;
    for (std::size_t i = 0; i < run.fixtures.size(); ++i)
        if (run.fixtures[i].stage == TournamentStage::KnockOut)
            matches.push_back(i);

    while (m_Boxes.size() < matches.size())
        m_Boxes.emplace_back(&m_SampleBox.Get()->Clone(&GetGameObject()));
    for (std::size_t i = 0; i < m_Boxes.size(); ++i)
        m_Boxes[i].Get()->SetActive(i < matches.size());

    const std::vector<BracketPlace> places = GetPlaces(run.knockoutType, static_cast<int>(matches.size()));
    const Vector2 room = GetRect().GetSize(), box = UiRect::Of(*m_SampleBox.Get()).GetSize(), free = room - box;
    const auto    getMiddle = [&](int match) {
        const BracketPlace& place = places[static_cast<std::size_t>(match)];
        return Vector2(place.x, place.y) * free + box / 2.0f;
    };
    m_Lines.clear();
    for (std::size_t i = 0; i < matches.size(); ++i)
    {
        const Vector2 middle = getMiddle(static_cast<int>(i));
        UiRect&       rect   = UiRect::Of(*m_Boxes[i].Get());
        rect.SetAnchors({ 0, 1 }, { 0, 1 });
        rect.SetPivot({ 0.5f, 0.5f });
        rect.SetSize(box);
        rect.GetTransform().SetLocalScale(Vector3(matches.size() == 1 ? LoneFinalScale : 1));
        rect.SetPosition({ middle.x, -middle.y });
        ShowMatch(*m_Boxes[i].Get(), run, matches[i]);
        for (const int next : { places[i].next, places[i].loserNext })
            if (next >= 0)
                m_Lines.push_back(
                    { middle + Vector2(box.x / 2, 0), getMiddle(next) - Vector2(box.x / 2, 0), next == places[i].loserNext });
    }
    MarkChanged();
}

void KnockoutBracket::ShowMatch(GameObject& box, const TournamentPrefs& run, std::size_t fixture) const
{
    const Match& match = run.fixtures[fixture];
    box.FindBelow("Stage")->Get<Text>()->SetText(GetStageText(run, fixture));
    const int winner = match.winner == MATCH_TIE ? FindWhoWentOn(run, fixture) : match.winner;
    ShowSide(box, "Team1", match.Team1, winner, match.Team1 == run.userTeam);
    ShowSide(box, "Team2", match.Team2, winner, match.Team2 == run.userTeam);
    box.FindBelow("Result")->Get<Text>()->SetText(GetResultText(match));
}

void KnockoutBracket::Draw(Canvas2D& canvas, Vector2)
{
    constexpr float Width = 4;
    constexpr Color Winners{ 0.737f, 0.976f, 0.988f, 0.55f }, Losers{ 0.851f, 0.251f, 0.18f, 0.7f };
    for (const Line& line : m_Lines)
    {
        const float       turn     = (line.from.x + line.to.x) / 2 + (line.isForLoser ? 16.0f : 0.0f);
        const StrokePoint points[] = {
            { line.from, Width }, { { turn, line.from.y }, Width }, { { turn, line.to.y }, Width }, { line.to, Width }
        };
        AddStroke(canvas, points, line.isForLoser ? Losers : Winners);
    }
}
