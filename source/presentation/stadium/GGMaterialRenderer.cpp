/*
 * Scrolls a texture in steps with an endless chain of tweens: each one waits, moves the offset by
 * multiplyValue and starts the next from its end. The only state between the steps is repetCount.
 */
#include "presentation/stadium/GGMaterialRenderer.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"

REFLECT(GGMaterialRenderer)
{
    FIELD(materialIndex);
    FIELD(multiplyValue);
    FIELD(inTime);
    FIELD(inDelayTime);
}

void GGMaterialRenderer::StartMoveTexture()
{
    constexpr int Advertisements = 8;

    // With 0.125, count 3 scrolls from 0.375 to 0.5. Count 7 ends at 1, and the next step starts
    // at 0, which looks the same on a repeating texture.
    const float startPoint = multiplyValue * static_cast<float>(repetCount);
    repetCount             = (repetCount + 1) % Advertisements;
    Tweens::Get().Start([startPoint] { return startPoint; }, startPoint + multiplyValue, inTime,
                        [this](float offset) { UpdateOffset(offset); },
                        { .delaySeconds = inDelayTime, .clock = TweenOptions::Clock::Game, .target = this, .onEnd = [this] {
                             StartMoveTexture();
                         } });
}

void GGMaterialRenderer::UpdateOffset(float offset)
{
    Drawable* boards = GetComponent<Drawable>();
    if (Material* look = boards ? boards->GetMaterial(static_cast<std::size_t>(materialIndex)) : nullptr)
        look->SetTextureOffset("_BaseMap", { 0, offset });
}
