/*
 * Instantiates the advert boards once and keeps that object across scenes, so that later matches
 * share one texture. StartSession creates the object, the StadiumAdSession on it makes the texture
 * in its own OnStart, and GetCreatives reads it through s_Running.
 */
#include "presentation/adverts/StartSession.h"

#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"

// Outlives the scenes, and keeps the texture.
class StadiumAdSession : public Component
{
    REFLECTED(StadiumAdSession);

public:
    static inline Handle<StadiumAdSession> s_Running;

    std::shared_ptr<RenderTexture> creatives;

protected:
    void OnStart() override
    {
        constexpr int Pixels = 1024;

        creatives = std::make_shared<RenderTexture>(Pixels, Pixels, true);
        creatives->SetIsRepeating(true);  // so that the boards can scroll
        GetComponent<Canvas>()->PaintOnto(creatives);
        // Comes last, so that the texture is already set when the listeners run.
        StartSession::onSessionStarted.Call();
    }
};

REFLECT(StadiumAdSession)
{}

REFLECT(StartSession)
{}

std::shared_ptr<Texture> StartSession::GetCreatives()
{
    // Also null while the session exists but its OnStart hasn't run yet.
    const StadiumAdSession* session = StadiumAdSession::s_Running.Get();
    return session ? session->creatives : nullptr;
}

void StartSession::OnStart()
{
    // A later match finds the kept session here.
    if (StadiumAdSession::s_Running)
        return;
    if (const std::shared_ptr<Template> boards = Resources::Get().Load<Template>("UI/Adverts/Boards"))
    {
        GameObject& session = boards->Instantiate();
        session.KeepAcrossScenes();
        StadiumAdSession::s_Running = session.Get<StadiumAdSession>();
    }
}
