#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

#include <string>

// A surface with a look, a picture, or a picture with the shape of a look.
class Image final : public Graphic
{
public:
    enum class FillFrom { Left, Right, Top, Bottom };

    const std::shared_ptr<Sprite>& GetSprite() const { return m_Sprite; }
    void                           SetSprite(std::shared_ptr<Sprite> sprite);
    // Reads a large picture on another thread. Until then, the old picture stays.
    void                           LoadSprite(const std::string& path);
    void                           SetLook(std::string_view name);

    // The visible part, 0 to 1.
    float GetFillAmount() const { return m_FillAmount; }
    void  SetFillAmount(float amount);

    void SetIsPressed(bool isPressed);  // called by its control

    // Of its look: the radii clockwise from the top left, and the thickness below.
    std::array<float, 4> GetCorners() const;
    float                GetDepth() const;

    Vector2 Measure(float width) override;

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(Image);

    Rectangle FindFilled(Rectangle whole) const;
    void      DrawSprite(Canvas2D& canvas, const Sprite& sprite, Vector2 size) const;
    void      DrawBorders(Canvas2D& canvas, const Sprite& sprite, Vector2 size) const;

    std::string             m_Look;
    Rectangle               m_Crop;  // of the whole picture, from the top left corner; no width: the rect itself
    std::shared_ptr<Sprite> m_Sprite;
    std::string             m_AwaitedSprite;  // the path of one that is being read
    FillFrom                m_FillFrom    = FillFrom::Left;
    float                   m_FillAmount  = 1;
    bool                    m_KeepsAspect = false;
    bool                    m_IsPressed   = false;
};
