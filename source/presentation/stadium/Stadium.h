#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class BigScreen;
class MatchInfo;
class Material;
class Particles;
class StadiumModes;
struct BallOutcome;
enum class Weather;

// The stadium of a match. It has its own scene, which is loaded before the match scene.
class Stadium : public Component
{
    REFLECTED(Stadium);

public:
    static Stadium* Instance() { return s_Instance.Get(); }  // null until a stadium is loaded

    BigScreen* GetBigScreen() const { return m_SideScreenCanvas.Get(); }

    // Before the first call, the big screen shows the crests of both teams.
    void UpdateStadiumScorePanel(const MatchInfo& match);
    // A camera that moves towards the big screen. It films until another camera is switched on.
    void ShowSideScreenCam();
    void HideSideScreenCam();

    // Darkens turf and pitch for the thermal view of a review.
    void SetTextureColorForHotspot(bool isOn);

    // Changes sky and light, and lets it rain if necessary.
    void ShowWeather(Weather weather);

    // Fireworks for a six, but only at night and in short matches, where there are few of them.
    void        ShowFireworksParticle();
    // The fireworks after a win: rockets rise one after the other while this object is active.
    GameObject* Rocket_FireWorks() const { return m_StadiumMatchWinningFireWorks.Get(); }

    void Reset();  // for the next ball

    // A material like "Pitch/Mat_Pitch_Dry", with textures in the resolution of this stadium.
    std::shared_ptr<Material> LoadMaterial(std::string_view name) const;

protected:
    void OnCreate() override;

private:
    void OnBookChanged(const MatchInfo& match);
    void OnBallDead(const BallOutcome& ball);
    void SetSkyBoxTexture(StadiumMode mode, bool isRaining);
    void PlaceFireworksAtBall() const;

    static inline Handle<Stadium> s_Instance;

    StadiumTags stadiumTag       = StadiumTags::KV_Stadium_Merrowind;
    std::string m_MaterialFolder = "Materials";
    bool        m_IsOvercast     = false;

    Handle<StadiumModes>           m_Modes;
    Handle<BigScreen>              m_SideScreenCanvas;
    Handle<GameObject>             m_SideScreenCamera;
    Handle<GameObject>             m_RainParticles;
    std::vector<Handle<Particles>> m_StadiumFireworksparticles;
    std::vector<Handle<Particles>> m_FireworksAtBall;  // some of them, which are moved to the place where it went out
    Handle<GameObject>             m_StadiumMatchWinningFireWorks;
};
