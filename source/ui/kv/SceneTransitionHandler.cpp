/*
 * Fades a full-screen image between a colour and its transparent form. FadeIn ends with the image
 * disabled, while FadeOut leaves it enabled so the scene stays covered. Both go through Fade,
 * which does nothing on an object without an Image.
 */
#include "ui/kv/SceneTransitionHandler.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"

REFLECT(kv::SceneTransitionHandler)
{
    FIELD(m_FadeOutColor);
    FIELD(m_FadeSpeed);
    METHOD(FadeIn);
    METHOD(FadeOut);
}

namespace kv
{
namespace
{
Color MakeClear(Color color)
{
    // Keeps red, green and blue, so only the opacity changes during a fade.
    color.alpha = 0;
    return color;
}
}

void SceneTransitionHandler::FadeIn()
{
    LoggerUtil::Log("FADE IN");
    Fade(m_FadeOutColor, MakeClear(m_FadeOutColor), false);
}

void SceneTransitionHandler::FadeOut()
{
    LoggerUtil::Log("FADE OUT");
    Fade(MakeClear(m_FadeOutColor), m_FadeOutColor, true);
}

void SceneTransitionHandler::Fade(const Color& from, const Color& to, bool isSeenAfterwards)
{
    Image* image = GetComponent<Image>();
    if (!image)
        return;
    image->SetEnabled(true);
    image->SetColor(from);
    // Without this, a FadeIn still running would fight over the colour and disable the image in
    // the middle of a FadeOut.
    Tweens::Get().StopGroup(this);
    // The duration is the inverse of the speed: 2 gives half a second. The speed must not be 0.
    Tweens::Get().Start({ *image,
                          &Graphic::GetColor,
                          &Graphic::SetColor,
                          to,
                          1 / m_FadeSpeed,
                          { .ease = Ease::Linear, .group = this, .onEnd = [image, isSeenAfterwards] {
                               image->SetEnabled(isSeenAfterwards);
                           } } });
}
}
