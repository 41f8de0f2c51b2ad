/*
 * Runs an endless cycle of four turns: a pause, the cup and name over a filling bar, a heading,
 * then its news. OnFrame advances the clock and the turn, and Pose derives the whole picture from
 * those two values, so no part keeps animation state of its own. Show only swaps the contents and
 * does not restart the cycle.
 */
#include "modes/tournamentmenu/TournamentMenuAnim.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"

REFLECT(TournamentMenuAnim)
{
    FIELD(m_MainPanel);
    FIELD(m_ImageCup);
    FIELD(m_TournamentName);
    FIELD(m_ImageFill);
    FIELD(m_StatsPanel);
    FIELD(m_TextHeader);
    FIELD(m_StatInfo);
}

namespace
{
constexpr std::array TurnSeconds{ 1.f, 3.f, 3.f, 5.1f };  // in the order of Turn
constexpr float      SlideSeconds = 0.5f, FillPerSecond = 2;
}

void TournamentMenuAnim::Show(std::shared_ptr<Sprite> cup, const std::string& name, const std::string& heading,
                              const std::string& news)
{
    m_ImageCup.Get()->SetSprite(std::move(cup));
    SetWords(m_TournamentName, name);
    SetWords(m_TextHeader, heading);
    SetWords(m_StatInfo, news);
}

void TournamentMenuAnim::OnCreate()
{
    const auto add = [this](Component& part, Vector2 from, Turn turn) {
        UiRect& rect = UiRect::Of(part.GetGameObject());
        // The resting position is read from the layout here, before Pose first moves the part;
        // read later, it could be a point in mid-slide.
        m_Parts.push_back({ &rect, from, turn, rect.GetPosition() });
    };
    add(*m_ImageCup.Get(), { 0, -400 }, Turn::Main);
    add(*m_TournamentName.Get(), { -560, 0 }, Turn::Main);
    add(*m_TextHeader.Get(), { 560, 0 }, Turn::Heading);
    add(*m_StatInfo.Get(), { 560, 0 }, Turn::News);
}

void TournamentMenuAnim::OnEnable()
{
    constexpr float FirstPauseSeconds = 0.1f;

    m_Turn    = Turn::Pause;
    // Starts 0.9 s into the pause of 1 s, so the first one lasts 0.1 s and later ones the full
    // second.
    m_Seconds = TurnSeconds[static_cast<std::size_t>(Turn::Pause)] - FirstPauseSeconds;
}

void TournamentMenuAnim::OnFrame()
{
    m_Seconds += Clock::Get().GetUnscaledFrameSeconds();
    if (const float length = TurnSeconds[static_cast<std::size_t>(m_Turn)]; m_Seconds >= length)
    {
        // Carries the surplus into the next turn instead of dropping it: 3.01 s in Main becomes
        // 0.01 s in Heading.
        m_Seconds -= length;
        m_Turn = m_Turn == Turn::News ? Turn::Pause : static_cast<Turn>(static_cast<int>(m_Turn) + 1);
    }
    Pose();
}

float TournamentMenuAnim::GetSecondsSince(Turn turn) const
{
    // Adds the full lengths of the turns passed since then. At 0.25 s into News, Heading began 3 +
    // 0.25 = 3.25 s ago.
    float seconds = m_Turn < turn ? 0 : m_Seconds;
    for (auto i = static_cast<std::size_t>(turn); i < static_cast<std::size_t>(m_Turn); ++i)
        seconds += TurnSeconds[i];
    return seconds;
}

void TournamentMenuAnim::Pose() const
{
    SetShown(m_MainPanel, m_Turn < Turn::Heading);
    SetShown(m_StatsPanel, m_Turn >= Turn::Heading);
    m_ImageFill.Get()->SetFillAmount(Clamp01(GetSecondsSince(Turn::Main) * FillPerSecond));
    for (const Part& part : m_Parts)
    {
        // Halfway through its slide, at 0.25 s, a part has covered 1 - 0.5^3 = 0.875 of the way,
        // so an offset of 560 has shrunk to 70.
        const float arrived = Apply(Ease::OutCubic, Clamp01(GetSecondsSince(part.turn) / SlideSeconds));
        part.rect.Get()->SetPosition(part.rest + part.from * (1 - arrived));
    }
}
