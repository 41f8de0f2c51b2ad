#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// The broadcaster's badge in a corner of special matches. Its children are the badges, by the names of ChooseLiveImage; other
// matches have none.
class LiveImage : public Component
{
    REFLECTED(LiveImage);

protected:
    void OnEnable() override;
    void OnStart() override;

private:
    void Place();

    Vector2 m_Corner = Vector2(0);
};
