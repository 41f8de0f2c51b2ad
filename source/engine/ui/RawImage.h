#pragma once

#include "engine/ui/Graphic.h"

#include <memory>

class Texture;

// Shows a texture unchanged, for example one into which a camera draws.
class RawImage final : public Graphic
{
public:
    const std::shared_ptr<Texture>& GetTexture() const { return m_Texture; }
    void                            SetTexture(std::shared_ptr<Texture> texture);
    void                            SetPart(const Rectangle& part);  // of the texture; beyond 0 to 1 it may repeat

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    REFLECTED(RawImage);

    std::shared_ptr<Texture> m_Texture;
    Rectangle                m_Part{ 0, 0, 1, 1 };
};
