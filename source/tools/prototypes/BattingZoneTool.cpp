/*
 * Keeps four strips fitted around the perfect zone, which sits in the middle of the full one.
 * SetWidth and SetHeight change only the size of the perfect zone; OnFrame derives everything else
 * from it, so a change shows when the next frame is laid out.
 */
#include "tools/prototypes/BattingZoneTool.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(BattingZoneTool)
{
    FIELD(m_Full);
    FIELD(m_Perfect);
    FIELD(m_Above);
    FIELD(m_Below);
    FIELD(m_Early);
    FIELD(m_Late);
    FIELD(m_SizeText);
    METHOD(SetWidth);
    METHOD(SetHeight);
}

void BattingZoneTool::SetWidth(float width)
{
    m_Perfect.Get()->SetSize({ width, m_Perfect.Get()->GetSize().y });
}

void BattingZoneTool::SetHeight(float height)
{
    m_Perfect.Get()->SetSize({ m_Perfect.Get()->GetSize().x, height });
    // The logged number is the height of the strip above or below, which OnFrame computes as
    // rest.y.
    Log::Info(fmt::format("rt.height = {}", (m_Full.Get()->GetSize().y - height) / 2));
}

void BattingZoneTool::OnFrame()
{
    const Vector2 middle = m_Full.Get()->GetPosition(), size = m_Perfect.Get()->GetSize();
    // With widths of 400 and 100, rest is 150 and away is 125, the distance between the middles at
    // which the edges just touch.
    const Vector2 rest = (m_Full.Get()->GetSize() - size) / 2.0f, away = (size + rest) / 2.0f;
    m_Perfect.Get()->SetPosition(middle);
    const auto lay = [&](const Handle<UiRect>& strip, Vector2 offset, Vector2 stripSize) {
        strip.Get()->SetSize(stripSize);
        strip.Get()->SetPosition(middle + offset);
    };
    lay(m_Above, { 0, away.y }, { size.x, rest.y });
    lay(m_Below, { 0, -away.y }, { size.x, rest.y });
    lay(m_Early, { -away.x, 0 }, { rest.x, size.y });
    lay(m_Late, { away.x, 0 }, { rest.x, size.y });
    SetWords(m_SizeText, fmt::format("{:.0f} wide, {:.0f} high", rest.x, rest.y));
}
