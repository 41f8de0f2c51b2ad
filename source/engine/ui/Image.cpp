#include "engine/ui/Image.h"

#include "engine/WhileAlive.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Look.h"

void Image::SetSprite(std::shared_ptr<Sprite> sprite)
{
    m_AwaitedSprite.clear();
    if (m_Sprite == sprite)
        return;
    m_Sprite = std::move(sprite);
    MarkChanged();
}

void Image::LoadSprite(const std::string& path)
{
    m_AwaitedSprite = path;
    const auto show = [this, path](std::shared_ptr<Sprite> sprite) {
        if (m_AwaitedSprite == path)
            SetSprite(std::move(sprite));
    };
    Resources::Get().LoadLater<Sprite>(path, WhileAlive(*this, show), true);
}

void Image::SetLook(std::string_view name)
{
    if (m_Look == name)
        return;
    m_Look = name;
    MarkChanged();
}

void Image::SetFillAmount(float amount)
{
    amount = Clamp01(amount);
    if (m_FillAmount == amount)
        return;
    m_FillAmount = amount;
    MarkChanged();
}

void Image::SetIsPressed(bool isPressed)
{
    m_IsPressed = isPressed;
    MarkChanged();
}

std::array<float, 4> Image::GetCorners() const
{
    return m_Look.empty() ? std::array<float, 4>{} : FindLook(m_Look).corners;
}

float Image::GetDepth() const
{
    return m_Look.empty() ? 0 : FindLook(m_Look).depth;
}

Vector2 Image::Measure(float /*width*/)
{
    return m_Sprite ? m_Sprite->GetSize() : Vector2(0);
}

Rectangle Image::FindFilled(Rectangle whole) const
{
    const bool isSideways = m_FillFrom == FillFrom::Left || m_FillFrom == FillFrom::Right;
    const bool isFromEnd  = m_FillFrom == FillFrom::Right || m_FillFrom == FillFrom::Bottom;
    float&     start      = isSideways ? whole.x : whole.y;
    float&     length     = isSideways ? whole.width : whole.height;
    start += isFromEnd ? length * (1 - m_FillAmount) : 0;
    length *= m_FillAmount;
    return whole;
}

void Image::Draw(Canvas2D& canvas, Vector2 size)
{
    if (m_FillAmount <= 0 || m_Color.alpha <= 0 || (!m_Sprite && !m_AwaitedSprite.empty()))
        return;
    if (!m_Look.empty())
        FindLook(m_Look).Draw(canvas, { FindFilled({ 0, 0, size.x, size.y }), m_Color, m_IsPressed });

    if (m_Sprite && m_Sprite->border != Vector4(0))
        DrawBorders(canvas, *m_Sprite, size);
    else if (m_Sprite)
        DrawSprite(canvas, *m_Sprite, size);
    else if (m_Look.empty())
    {
        CanvasShape shape{ .place = FindFilled({ 0, 0, size.x, size.y }) };
        shape.SetFill(m_Color);
        canvas.AddShape(shape);
    }
}

void Image::DrawSprite(Canvas2D& canvas, const Sprite& sprite, Vector2 size) const
{
    CanvasShape shape{ .place = { 0, 0, size.x, size.y }, .texture = sprite.texture.get(), .texturePart = sprite.part };
    shape.SetFill(m_Color);

    if (m_Crop.width > 0)
    {
        // Pictures that are larger than the look are cut at its corners.
        shape.radii       = GetCorners();
        const float high  = m_Crop.height > 0 ? m_Crop.height : m_Crop.width * sprite.GetSize().y / sprite.GetSize().x;
        shape.texturePart = { -m_Crop.x / m_Crop.width, -m_Crop.y / high, size.x / m_Crop.width, size.y / high };
        canvas.AddShape(shape);
        return;
    }
    if (m_KeepsAspect)
    {
        const Vector2 own    = sprite.GetSize();
        const Vector2 fitted = own * std::min(size.x / own.x, size.y / own.y);
        shape.place          = { (size.x - fitted.x) / 2, (size.y - fitted.y) / 2, fitted.x, fitted.y };
    }

    shape.place       = FindFilled(shape.place);
    shape.texturePart = FindFilled(shape.texturePart);
    canvas.AddShape(shape);
}

// Nine parts: corners keep their size, edges are stretched in one direction, the middle in both.
void Image::DrawBorders(Canvas2D& canvas, const Sprite& sprite, Vector2 size) const
{
    const Vector2 own       = sprite.GetSize();
    const float   shrink    = std::min({ 1.0f, size.x / std::max(sprite.border.x + sprite.border.z, 1.0f),
                                         size.y / std::max(sprite.border.y + sprite.border.w, 1.0f) });
    const float   columns[] = { 0, sprite.border.x * shrink, size.x - sprite.border.z * shrink, size.x };
    const float   rows[]    = { 0, sprite.border.y * shrink, size.y - sprite.border.w * shrink, size.y };
    const float   across[]  = { 0, sprite.border.x / own.x, 1 - sprite.border.z / own.x, 1 };
    const float   down[]    = { 0, sprite.border.y / own.y, 1 - sprite.border.w / own.y, 1 };
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
        {
            const Rectangle place{ columns[column], rows[row], columns[column + 1] - columns[column],
                                   rows[row + 1] - rows[row] };
            const Rectangle part{ sprite.part.x + across[column] * sprite.part.width,
                                  sprite.part.y + down[row] * sprite.part.height,
                                  (across[column + 1] - across[column]) * sprite.part.width,
                                  (down[row + 1] - down[row]) * sprite.part.height };
            if (place.width > 0 && place.height > 0)
                canvas.AddImage(place, *sprite.texture, m_Color, part);
        }
}

REFLECT_ENUM(Image::FillFrom, Left, Right, Top, Bottom)

REFLECT(Image)
{
    Base<Graphic>();
    FIELD(m_Look);
    FIELD(m_Sprite);
    FIELD(m_Crop);
    FIELD(m_FillFrom);
    FIELD(m_FillAmount);
    FIELD(m_KeepsAspect);
    FIELD(m_IsPressed);
}
