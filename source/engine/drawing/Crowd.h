#pragma once

#include "engine/Object.h"

#include <vector>

class BonePoses;
struct View;

// Decides who is drawn in detail when many people are near the camera. Each detailed person costs about a seventh of a match's
// picture.
class Crowd
{
public:
    // Stores the choice in the view; valid until the next call.
    void Choose(View& view, const BonePoses& poses);

private:
    struct Person
    {
        ObjectId root;
        float    notice = 0;
    };

    std::vector<Person>   m_People;
    std::vector<ObjectId> m_InDetail;
};
