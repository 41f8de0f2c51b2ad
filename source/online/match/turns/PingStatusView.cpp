#include "online/match/turns/PingStatusView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "online/session/MLManager.h"
#include "ui/SceneParts.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

REFLECT(PingStatusView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_WifiImages);
    FIELD(m_PingText);
    FIELD(m_PanelTransform);
    FIELD(m_Spectate);
    FIELD(m_SpectateCount);
}

namespace
{
constexpr std::array SlowestPings{ 50, 100, 300, 500, 700, 1000 };  // milliseconds for six bars down to one
constexpr Color      NoBar{ 1, 1, 1, 0.5f };

constexpr Color SignalColors[] = { { 0.93f, 0.27f, 0.22f, 1 }, { 1, 0.77f, 0.24f, 1 }, { 0.29f, 0.85f, 0.5f, 1 } };

Color GetSignalColor(float quality)
{
    const float       place = quality * 2;
    const std::size_t from  = place < 1 ? 0 : 1;
    return Lerp(SignalColors[from], SignalColors[from + 1], place - static_cast<float>(from));
}
}

int GetSignalBars(int milliseconds)
{
    const auto slower = std::ranges::lower_bound(SlowestPings, milliseconds);
    return milliseconds < 0 ? 0 : static_cast<int>(SlowestPings.end() - slower);
}

void PingStatusView::OnInitialize()
{
    ShowPing(-1);
    MoveLeft();
    MLManager::Instance().SpectateCount.Subscribe(this, &PingStatusView::ShowWatchers, true);
}

void PingStatusView::OnDispose()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().SpectateCount.Unsubscribe(this, &PingStatusView::ShowWatchers);
}

void PingStatusView::OnFrame()
{
    const RoomClient& line = MLManager::Instance().GetClient();
    ShowPing(line.GetIsConnected() ? static_cast<int>(std::lround(line.GetRoundTripSeconds() * 1000)) : -1);
}

void PingStatusView::ShowPing(int milliseconds)
{
    if (std::exchange(m_Cache, milliseconds) == milliseconds)
        return;
    const int   bars  = GetSignalBars(milliseconds);
    const Color color = GetSignalColor(static_cast<float>(bars) / static_cast<float>(SlowestPings.size()));
    m_PingText.Get()->SetPlainText(milliseconds < 0 ? "n/a" : fmt::format("{} ms", milliseconds));
    for (int i = 0; i < std::ssize(m_WifiImages); ++i)
        m_WifiImages[static_cast<std::size_t>(i)].Get()->SetColor(i < bars ? color : NoBar);
}

void PingStatusView::ShowWatchers(const int& count)
{
    SetShown(m_Spectate, count > 0);
    SetWords(m_SpectateCount, std::to_string(count));
}

void PingStatusView::Place(float side)
{
    constexpr Vector2 FromCorner{ 20, -20 };

    UiRect& panel = UiRect::Of(*m_PanelTransform.Get());
    panel.SetAnchors({ side, 1 }, { side, 1 });
    panel.SetPivot({ side, 1 });
    panel.SetPosition({ FromCorner.x * (1 - 2 * side), FromCorner.y });
}
