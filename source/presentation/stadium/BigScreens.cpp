/*
 * Puts score boards up around a ground and keeps them current. A routine started with the
 * component waits until a match exists, creates one board for each place from a template, and then
 * refreshes all of them every few seconds for as long as it runs.
 */
#include "presentation/stadium/BigScreens.h"

#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/UiRect.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/scoreboard/UIScoreBar.h"

REFLECT(BigScreenPlaces::Place)
{
    FIELD(middle);
    FIELD(turnDegrees);
}

REFLECT(BigScreenPlaces)
{
    FIELD(screens);
}

REFLECT(BigScreens)
{
    Base<Component>();
    FIELD(m_Places);
}

namespace
{
constexpr float SecondsBetweenScores = 4;  // long enough to read each thing that they say

bool GetIsMatchOn()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && play->GetMatchInfo();
}
}

void BigScreens::OnStart()
{
    StartRoutine(FollowMatch());
}

// The match is loaded on top of its ground.
Routine BigScreens::FollowMatch()
{
    co_await Until(&GetIsMatchOn);
    // Must stay outside the loop, or each round would add another set of boards.
    PutUp();
    while (true)
    {
        for (const Handle<UIScoreBar>& board : m_Boards)
            if (board)
                board.Get()->UpdateScorebar();
        co_await Seconds(SecondsBetweenScores);
    }
}

void BigScreens::PutUp()
{
    constexpr float BeforeFace = 0.15f;

    const std::shared_ptr<Template> look = Resources::Get().Load<Template>("Grounds/BigScreen");
    // Without the template or the places no board is made, and the routine goes on with an empty
    // list.
    if (!look || !m_Places)
        return;
    for (const BigScreenPlaces::Place& place : m_Places->screens)
    {
        GameObject&      screen   = look->Instantiate(&GetGameObject());
        const Quaternion rotation = FromEulerDegrees({ 0, place.turnDegrees, 0 });
        // The template is placed by its corner, so this leads from the middle of the face to that
        // corner: -7.4, -3.7 and 0.15 m forward. It is rotated with the screen before it is added,
        // so the middle stays right at any angle.
        const Vector3    corner(-BigScreenPlaces::Size / 2.0f, -BeforeFace);
        screen.GetTransform().SetPose(place.middle + rotation * corner, rotation);
        // One factor for all axes, taken from the width alone: a layout 1480 units wide is scaled
        // by 0.01 to 14.8 m. Its height fits only if the layout is twice as wide as high.
        screen.GetTransform().SetLocalScale(Vector3(BigScreenPlaces::Size.x / UiRect::Of(screen).GetSize().x));
        m_Boards.emplace_back(screen.Get<UIScoreBar>());
    }
}
