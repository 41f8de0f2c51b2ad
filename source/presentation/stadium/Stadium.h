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

// The ground on which a match is played, as the match sees it. It has a scene of its own, which is loaded before that of the
// match.
class Stadium : public Component
{
    REFLECTED(Stadium);

public:
    static Stadium* Instance() { return s_Instance.Get(); }  // none until a ground is loaded

    BigScreen* GetBigScreen() const { return m_SideScreenCanvas.Get(); }

    // The big screen has the two crests until this is called.
    void UpdateStadiumScorePanel(const MatchInfo& match);
    // A camera that moves up to it. It films until another one is switched on.
    void ShowSideScreenCam();
    void HideSideScreenCam();

    // Darkens turf and pitch for the thermal view of a review.
    void SetTextureColorForHotspot(bool isOn);

    // Sky, light, and what falls.
    void ShowWeather(Weather weather);

    // For a six: at night, and in short matches only, or they would never end.
    void        ShowFireworksParticle();
    // They go up one after the other while this is active.
    GameObject* Rocket_FireWorks() const { return m_StadiumMatchWinningFireWorks.Get(); }

    void Reset();  // the next ball

    // "Pitch/Mat_Pitch_Dry", with pictures as large as this scene has them.
    std::shared_ptr<Material> LoadMaterial(std::string_view name) const;

protected:
    void OnCreate() override;

private:
    void OnBookChanged(const MatchInfo& match);
    void OnBallDead(const BallOutcome& ball);
    void SetSkyBoxTexture(StadiumMode mode, bool isRaining);

    static inline Handle<Stadium> s_Instance;

    StadiumTags stadiumTag       = StadiumTags::KV_Stadium_Merrowind;
    std::string m_MaterialFolder = "Materials";
    bool        m_IsOvercast     = false;

    Handle<StadiumModes>           m_Modes;
    Handle<BigScreen>              m_SideScreenCanvas;
    Handle<GameObject>             m_SideScreenCamera;
    Handle<GameObject>             m_RainParticles;
    std::vector<Handle<Particles>> m_StadiumFireworksparticles;
    Handle<GameObject>             m_StadiumMatchWinningFireWorks;
};
