#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <vector>

class Routine;
class UIScoreBar;

// Where a ground has its big screens.
struct BigScreenPlaces
{
    struct Place
    {
        Vector3 middle      = Zero;  // of its face, which looks to the middle of the ground
        float   turnDegrees = 0;
    };

    static constexpr Vector2 Size{ 14.8f, 7.4f };  // of each, in metres

    std::vector<Place> screens;
};

// While a match is played there, the big screens of a ground show its score.
class BigScreens : public Component
{
    REFLECTED(BigScreens);

protected:
    void OnStart() override;

private:
    Routine FollowMatch();
    void    PutUp();

    std::shared_ptr<BigScreenPlaces> m_Places;
    std::vector<Handle<UIScoreBar>>  m_Boards;
};
