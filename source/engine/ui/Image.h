#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Sprite.h"

#include <string>

// A surface in one of our looks, a picture, or a picture cut to the corners of a look.
class Image final : public Graphic
{
public:
    enum class FillFrom { Left, Right, Top, Bottom };

    const std::shared_ptr<Sprite>& GetSprite() const { return m_Sprite; }
    void                           SetSprite(std::shared_ptr<Sprite> sprite);
    // Reads a large picture on another thread. Until it has come, the one before stays, or nothing shows.
    void                           LoadSprite(const std::string& path);
    void                           SetLook(std::string_view name);

    // How much of it is seen, 0 to 1.
    float GetFillAmount() const { return m_FillAmount; }
    void  SetFillAmount(float amount);

    void SetIsPressed(bool isPressed);  // by its control

    // Of its look: how round it is, clockwise from the top left, and how thick below.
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
    Rectangle               m_Crop;  // where the whole picture lies, from the top left corner; no width: the rect itself
    std::shared_ptr<Sprite> m_Sprite;
    std::string             m_AwaitedSprite;  // the path of one that is being read
    FillFrom                m_FillFrom    = FillFrom::Left;
    float                   m_FillAmount  = 1;
    bool                    m_KeepsAspect = false;
    bool                    m_IsPressed   = false;
};
