/*
 * Puts the session's advert texture on one material of the object's Drawable, at the start and
 * again whenever a session starts.
 */
#include "presentation/adverts/AdTextureLoader.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "presentation/adverts/StartSession.h"

REFLECT(AdTextureLoader)
{
    FIELD(adMaterialIndex);
}

void AdTextureLoader::OnStart()
{
    // Listening alone would miss a session that is already running, so the texture is also loaded
    // at once.
    StartSession::onSessionStarted.Add(this, &AdTextureLoader::LoadAdTexture);
    LoadAdTexture();
}

void AdTextureLoader::LoadAdTexture()
{
    const std::shared_ptr<Texture> creatives = StartSession::GetCreatives();
    Drawable*                      boards    = GetComponent<Drawable>();
    if (!creatives || !boards)
        return;
    if (Material* look = boards->GetMaterial(static_cast<std::size_t>(adMaterialIndex)))
        look->SetTexture("_BaseMap", creatives);
}
