/*
 * Hands its texture to the canvas as one image over the whole rect, together with m_Color and the
 * chosen part; each setter marks the graphic as changed, and without a texture nothing is added.
 */
#include "engine/ui/RawImage.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"

void RawImage::SetTexture(std::shared_ptr<Texture> texture)
{
    m_Texture = std::move(texture);
    MarkChanged();
}

void RawImage::SetPart(const Rectangle& part)
{
    m_Part = part;
    MarkChanged();
}

void RawImage::Draw(Canvas2D& canvas, Vector2 size)
{
    if (m_Texture)
        canvas.AddImage({ 0, 0, size.x, size.y }, *m_Texture, m_Color, m_Part);
}

REFLECT(RawImage)
{
    Base<Graphic>();
    FIELD(m_Texture);
    FIELD(m_Part);
}
