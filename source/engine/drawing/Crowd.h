#pragma once

#include "engine/Object.h"

#include <vector>

class BonePoses;
struct View;

// Chooses who is drawn finely when many people stand near the camera: each costs about a seventh of a match's whole picture.
class Crowd
{
public:
    // The choice stands in the view, and lasts until the next call.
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
