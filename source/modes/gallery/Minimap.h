#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Image;
class MuseumClickableShowcase;
class MuseumItems;
class UiRect;

// A plan of the halls, with a dot for the visitor and a mark for each exhibit, which tells if the player owns it. All halls fit
// on it, so it needn't follow the visitor.
class Minimap : public Component
{
    REFLECTED(Minimap);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Mark
    {
        Handle<MuseumClickableShowcase> exhibit;
        Handle<Image>                   image;
    };

    Vector2 GetPlace(const GameObject& object) const;

    Handle<GameObject>  m_Target;
    Handle<UiRect>      m_Dot;
    Handle<MuseumItems> m_Exhibits;
    Handle<Image>       m_SampleMark;
    Vector2             m_Offset{ 0, 0 };  // the middle of the plan, in metres
    float               m_UnitsPerMetre = 10;
    std::vector<Mark>   m_Marks;
};
