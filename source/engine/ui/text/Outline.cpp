/*
 * Builds flat shapes from lines, curves and arcs, or from SVG path data, and keeps them purely as
 * loops of points. Curves and arcs are cut into pieces that go through LineTo. AddPath reads its
 * operands with PathReader and calls the same drawing methods as outside callers. Those methods
 * continue from the last point of the last loop, so a MoveTo has to come first; AddPath sees to
 * that itself. MakeStroke leaves the shape as it is and returns a new one.
 */
#include "engine/ui/text/Outline.h"

#include <charconv>

namespace
{
// Straight pieces per curve. Shapes are measured at 50 to 100 pixels, where a piece is a few pixels long.
constexpr int   CurvePieces       = 8;
// A quarter circle, 1.57 radians, gives 6.28 and so 6 pieces. The count is rounded down, so pieces
// can be a little longer than this.
constexpr float ArcPieceRadians   = 0.25f;
// Also a valid number, so only GetIsBroken tells a failed read from a real 0.
constexpr float PathNumberMissing = 0;
constexpr float LargestPathNumber = 1000;  // larger than in any icon

// Reads the numbers and letters of path data, where separators are often left out: "1.5-3", "0 0 1".
class PathReader
{
public:
    explicit PathReader(std::string_view text)
        : m_Text(text)
    {}

    // Looks ahead without taking the number, so that AddPath can tell a repeated command from a
    // new letter. The cast is needed because isdigit isn't defined for negative values.
    bool GetHasNumber()
    {
        SkipBlanks();
        return !m_Text.empty() && (std::isdigit(static_cast<unsigned char>(m_Text[0])) || m_Text[0] == '.' || m_Text[0] == '-');
    }

    // The next command letter, or 0 at the end.
    char TakeLetter()
    {
        SkipBlanks();
        if (m_Text.empty())
            return 0;
        const char letter = m_Text[0];
        m_Text.remove_prefix(1);
        return letter;
    }

    float TakeNumber()
    {
        SkipBlanks();
        float                        value  = PathNumberMissing;
        const std::from_chars_result result = std::from_chars(m_Text.data(), m_Text.data() + m_Text.size(), value);
        // Written as a negated comparison so that "nan", which from_chars accepts, fails too. On
        // failure the text stays where it is.
        if (result.ec != std::errc() || !(std::abs(value) <= LargestPathNumber))
        {
            m_IsBroken = true;
            return PathNumberMissing;
        }
        // Continues right behind the number: "1.5-3" gives 1.5 and leaves "-3".
        m_Text.remove_prefix(static_cast<std::size_t>(result.ptr - m_Text.data()));
        return value;
    }

    // Flags are one digit, and may be followed by the next number without a space: "0 013 2".
    bool TakeFlag()
    {
        const char digit = TakeLetter();
        // At the end of the text the letter is 0, which also counts as broken.
        m_IsBroken |= digit != '0' && digit != '1';
        return digit == '1';
    }

    Vector2 TakePoint()
    {
        const float x = TakeNumber();
        return { x, TakeNumber() };
    }

    // Once set, the mark stays, so AddPath can read all operands of a command and check once
    // afterwards.
    bool GetIsBroken() const { return m_IsBroken; }

private:
    void SkipBlanks()
    {
        while (!m_Text.empty() && (m_Text[0] == ' ' || m_Text[0] == ','))
            m_Text.remove_prefix(1);
    }

    // The part not read yet. It is only a view, so the path data must outlive the reader.
    std::string_view m_Text;
    bool             m_IsBroken = false;
};

// The direction turned by a quarter, with length 1: from (0, 0) to (3, 0) it is (0, 1). The points
// must differ, or this divides by zero.
Vector2 Normal(Vector2 from, Vector2 to)
{
    const Vector2 along = to - from;
    return Vector2(-along.y, along.x) / glm::length(along);
}
}

void Outline::MoveTo(Vector2 point)
{
    m_Loops.push_back({ point });
}

void Outline::LineTo(Vector2 point)
{
    // Skipping repeated points keeps pieces of length 0 out of the loops.
    if (m_Loops.back().back() != point)
        m_Loops.back().push_back(point);
}

void Outline::QuadraticTo(Vector2 control, Vector2 point)
{
    // A copy, because LineTo changes which point is the last. The same holds for the other curves.
    const Vector2 from = m_Loops.back().back();
    for (int i = 1; i <= CurvePieces; ++i)
    {
        const float part = static_cast<float>(i) / CurvePieces;
        // Blends along both legs, then between the results. Halfway from (0, 0) over (4, 8) to (8,
        // 0), the legs give (2, 4) and (6, 4), and the curve passes (4, 4).
        LineTo(glm::mix(glm::mix(from, control, part), glm::mix(control, point, part), part));
    }
}

void Outline::CubicTo(Vector2 firstControl, Vector2 secondControl, Vector2 point)
{
    const Vector2 from = m_Loops.back().back();
    for (int i = 1; i <= CurvePieces; ++i)
    {
        const float   part   = static_cast<float>(i) / CurvePieces;
        // The blend between the two controls is shared by both sides of the next step.
        const Vector2 middle = glm::mix(firstControl, secondControl, part);
        LineTo(glm::mix(glm::mix(glm::mix(from, firstControl, part), middle, part),
                        glm::mix(middle, glm::mix(secondControl, point, part), part), part));
    }
}

// Computes the ellipse's centre from two points on it, as in the SVG standard.
void Outline::ArcTo(Vector2 radii, bool isLarge, bool isClockwise, Vector2 point)
{
    const Vector2 from = m_Loops.back().back();
    // Without a radius an arc is a straight line. Equal points would make the squared length 0, by
    // which the height below is divided.
    if (radii.x <= 0 || radii.y <= 0 || from == point)
        return LineTo(point);

    const Vector2 half    = (from - point) / 2.0f / radii;  // scaled so that the ellipse is a circle with radius 1
    const float   squared = glm::dot(half, half);
    // Radii too small to span the points grow until they just do: with points 10 apart, a radius
    // of 3 becomes 5, and the centre lies midway.
    if (squared > 1)
        radii *= std::sqrt(squared);
    // The centre's distance from the chord's middle, by Pythagoras, in multiples of half the
    // chord. From (0, 0) to (10, 10) with radius 10, the squared length is 0.5 and the height 1.
    // The small clockwise arc then has its centre at (0, 10), the large one at (10, 0).
    const float   height = squared >= 1 ? 0 : std::sqrt((1 - squared) / squared);
    const Vector2 side   = Vector2(half.y, -half.x) * (isLarge == isClockwise ? -height : height);
    const Vector2 center = (from + point) / 2.0f + side * radii;

    const Vector2 start = (from - center) / radii;
    const Vector2 end   = (point - center) / radii;
    const float   first = std::atan2(start.y, start.x);
    float         turn  = std::atan2(end.y, end.x) - first;
    // Both angles lie between -Pi and Pi, so their difference can have the wrong sign; a full turn
    // corrects it. With y down, growing angles run clockwise.
    if (isClockwise && turn < 0)
        turn += 2 * Pi;
    if (!isClockwise && turn > 0)
        turn -= 2 * Pi;

    const int pieces = std::max(1, static_cast<int>(std::abs(turn) / ArcPieceRadians));
    for (int i = 1; i < pieces; ++i)
    {
        const float angle = first + turn * static_cast<float>(i) / static_cast<float>(pieces);
        LineTo(center + radii * Vector2(std::cos(angle), std::sin(angle)));
    }
    // Uses the given point instead of a computed one, so that rounding can't shift where the next
    // command starts.
    LineTo(point);
}

// In "M24 5 4 23h6v18", the second pair draws a line to (4, 23), and the other commands lead to
// (10, 23) and (10, 41).
bool Outline::AddPath(std::string_view data)
{
    PathReader reader(data);
    Vector2    place{ 0, 0 };
    Vector2    start{ 0, 0 };
    Vector2    lastControl{ 0, 0 };
    char       command = 0;
    bool       isOpen  = false;
    // A command with a missing operand is still carried out with 0 in its place; the loop ends
    // after it.
    while (!reader.GetIsBroken())
    {
        // Additional numbers repeat the last command; after a move they draw lines.
        if (!reader.GetHasNumber())
        {
            command = reader.TakeLetter();
            if (command == 0)
                return true;
        }
        else if (command == 'm' || command == 'M')
            command = command == 'm' ? 'l' : 'L';

        // Small letters come after capitals in ASCII. The origin is fixed before any operand is
        // read, so all points of a relative curve count from where the command began.
        const bool    isRelative = command >= 'a';
        const Vector2 origin     = isRelative ? place : Vector2(0, 0);
        const char    kind       = static_cast<char>(std::toupper(command));
        // After a "z", drawing may go on without a move. The new loop then begins where the closed
        // one started.
        if (kind != 'M' && kind != 'Z' && !isOpen)
        {
            if (m_Loops.empty())
                return false;
            MoveTo(place);
            isOpen = true;
        }
        Vector2 control = place;  // smooth curves mirror the last control point, if there is one
        switch (kind)
        {
        case 'M':
            place = start = origin + reader.TakePoint();
            MoveTo(place);
            isOpen  = true;
            control = place;
            break;
        case 'L': LineTo(control = place = origin + reader.TakePoint()); break;
        case 'H': LineTo(control = place = { origin.x + reader.TakeNumber(), place.y }); break;
        case 'V': LineTo(control = place = { place.x, origin.y + reader.TakeNumber() }); break;
        case 'C':
        case 'S':
        {
            // With the place at (10, 0) and the last control at (8, 3), the mirrored one is (12,
            // -3). After a line both are equal, so the control is the place itself. This must be
            // read before the place changes below.
            const Vector2 first = kind == 'C' ? origin + reader.TakePoint() : 2.0f * place - lastControl;
            control             = origin + reader.TakePoint();
            place               = origin + reader.TakePoint();
            CubicTo(first, control, place);
            break;
        }
        case 'Q':
            control = origin + reader.TakePoint();
            place   = origin + reader.TakePoint();
            QuadraticTo(control, place);
            break;
        case 'A':
        {
            const Vector2 radii = reader.TakePoint();
            // Has to be taken all the same, or its digits would be read as flags.
            reader.TakeNumber();  // the ellipse's rotation, which our icons don't use
            const bool isLarge     = reader.TakeFlag();
            const bool isClockwise = reader.TakeFlag();
            control = place = origin + reader.TakePoint();
            ArcTo(radii, isLarge, isClockwise, place);
            break;
        }
        case 'Z':
            control = place = start;
            isOpen          = false;
            // A close command takes no numbers, so repeating it for one would never end.
            if (reader.GetHasNumber())
                return false;
            break;
        default: return false;
        }
        lastControl = control;
    }
    return false;
}

// Treats each loop as an open line and gives every piece a rectangle of its own. These overlap at
// corners, but all turn the same way, so under the NonZero rule of the new outline they add up
// instead of cancelling out.
Outline Outline::MakeStroke(float width, float dashLength, float gapLength) const
{
    Outline    stroke;
    const auto add = [&](Vector2 from, Vector2 to) {
        if (from == to)
            return;
        const Vector2 side = Normal(from, to) * (width / 2);
        stroke.MoveTo(from + side);
        stroke.LineTo(to + side);
        stroke.LineTo(to - side);
        stroke.LineTo(from - side);
    };
    for (const std::vector<Vector2>& loop : m_Loops)
    {
        // Kept from piece to piece, so dashes continue around corners. Each loop starts with a
        // fresh dash.
        float walked = 0;  // within the current dash and gap
        for (std::size_t i = 1; i < loop.size(); ++i)
        {
            const float length = glm::distance(loop[i - 1], loop[i]);
            if (dashLength <= 0)
            {
                add(loop[i - 1], loop[i]);
                continue;
            }
            for (float done = 0; done < length;)
            {
                const bool  isDash = walked < dashLength;
                // Up to the end of the piece, the dash or the gap, whichever is first. With dashes
                // of 3 and gaps of 2, a piece of 7 has dashes at 0 to 3 and 5 to 7, and the next
                // piece begins with the remaining 1.
                const float step   = std::min(length - done, (isDash ? dashLength : dashLength + gapLength) - walked);
                if (isDash)
                    add(glm::mix(loop[i - 1], loop[i], done / length), glm::mix(loop[i - 1], loop[i], (done + step) / length));
                // The minimum keeps the loop moving when rounding leaves a step of almost 0.
                done += std::max(step, 0.001f);
                walked += std::max(step, 0.001f);
                if (walked >= dashLength + gapLength)
                    walked = 0;
            }
        }
    }
    return stroke;
}

// Only changes points that are already there; later ones keep their own scale.
void Outline::Transform(Vector2 scale, Vector2 offset)
{
    for (std::vector<Vector2>& loop : m_Loops)
        for (Vector2& point : loop)
            point = point * scale + offset;
}
