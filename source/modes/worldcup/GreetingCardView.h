#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

#include <functional>
#include <string>
#include <vector>

class Image;
class Text;

// Postcards of the town in which the next match is played. They drop or grow into view one by one, and slide out again.
class GreetingCardView : public Component
{
    REFLECTED(GreetingCardView);

public:
    void Initialize(const std::string& cardSet, std::function<void()> onComplete);

private:
    Routine Show(bool isDropping);

    std::vector<Handle<Image>> m_CardImages;
    Handle<Text>               m_Greeting;
    std::function<void()>      m_OnComplete;
};
