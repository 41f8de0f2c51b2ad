#include "match/cast/FacialExpression.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"

#include <fmt/format.h>

REFLECT(FacialExpression)
{
    FIELD(m_Face);
    FIELD(m_Head);
}

void FacialExpression::SetFace(std::string name)
{
    m_Face = std::move(name);
    m_Pictures.clear();
}

void FacialExpression::OnLateFrame()
{
    const Expression expression  = GetExpression(GetTransform().GetLocalPosition());
    const bool       isAsDressed = expression == Expression::Calm && m_Pictures.empty();
    Drawable*        head        = m_Head.Get();
    if (isAsDressed || !head || !head->GetSharedMaterial() || !Device::Get().GetCanDraw())
        return;

    // Checked in every frame, because a see-through camera replaces the materials and later puts the old ones back.
    FindPicture(Expression::Calm);
    const std::shared_ptr<Texture> picture = FindPicture(expression);
    if (picture && head->GetSharedMaterial()->GetTexture("_BaseMap") != picture)
        head->GetMaterial()->SetTexture("_BaseMap", picture);
}

// Reads the picture on another thread, because a whole side changes its expression in the same frame.
std::shared_ptr<Texture> FacialExpression::FindPicture(Expression expression)
{
    const auto [known, isNew] = m_Pictures.try_emplace(expression);
    if (isNew)
        Resources::Get().LoadLater<Texture>(
            fmt::format("Textures/FaceMaps/{}{}", m_Face, ExpressionEndings[static_cast<std::size_t>(expression)]),
            [self = Handle(this), face = m_Face, expression](std::shared_ptr<Texture> picture) {
                if (self && self.Get()->m_Face == face)
                    self.Get()->m_Pictures[expression] = std::move(picture);
            });
    return known->second;
}
