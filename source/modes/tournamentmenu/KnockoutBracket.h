#pragma once

#include "engine/Handle.h"
#include "engine/ui/Graphic.h"

#include <vector>

class GameObject;
struct TournamentPrefs;

// Draws the knockout matches as a bracket: a box for each match, and lines to the winner's next one.
class KnockoutBracket final : public Graphic
{
public:
    void Show(const TournamentPrefs& run);

    // If there is only a final, it is drawn larger, and the right half shows the cup.
    static constexpr float LoneFinalScale = 1.5f;
    static bool            GetHasLoneFinal(const TournamentPrefs& run);

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(KnockoutBracket);

    void ShowMatch(GameObject& box, const TournamentPrefs& run, std::size_t fixture) const;

    struct Line
    {
        Vector2 from;  // the middle of an edge, from the top left corner, y down
        Vector2 to;
        bool    isForLoser = false;
    };

    Handle<GameObject>              m_SampleBox;
    std::vector<Handle<GameObject>> m_Boxes;
    std::vector<Line>               m_Lines;
};
