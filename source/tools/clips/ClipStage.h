#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Camera;
class VirtualCamera;

// Where the viewer shows somebody: as which player, on which ground, in which kit, and from where.
//
//     Tab    another view: around him, then every camera of a match      F3    another ground
//     Mouse  drags the view around him, and its wheel goes nearer        F4    by night or by day
//     Page Up, Page Down  nearer, further away                           F5    another kit
//                                                                        F6    another player of the squads
//                                                                        F7    a jersey in colours that no kit has
class ClipStage : public Component
{
    REFLECTED(ClipStage);

public:
    // Call it once per frame, after the actor has taken his pose.
    void Film(GameObject& actor);

    bool        GetIsReady() const;  // the ground has loaded
    std::string GetWords() const;    // describes everything that differs from the default

    // For tools with their own controls for these settings.
    const std::vector<std::string>& GetGrounds() const { return m_Grounds; }
    void                            ShowGround(std::size_t ground, bool isNight);
    void                            Turn(float degrees) { m_Turned.x = degrees; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void LoadGround();
    void ChangeKit();
    void MixJersey();
    void ChangePlayer();
    void ReadPointer();
    void FilmFromView(const GameObject& actor, const Transform& view, Camera& camera);
    void FilmAsInMatch(GameObject& actor, Camera& camera);

    VirtualCamera* GetMatchCamera() const;  // null: the camera moves around the actor

    Handle<GameObject>                 m_Views;  // each child is a view, relative to the actor
    std::string                        m_Kit;    // the kit at the start
    bool                               m_HearsPointer = true;
    std::vector<Handle<VirtualCamera>> m_MatchCameras;
    std::vector<std::string>           m_Grounds;  // scenes without "_Day" and "_Night"
    std::string                        m_LoadedGround;
    std::size_t                        m_Ground  = 0;
    std::size_t                        m_Player  = 0;  // the next player to show
    std::size_t                        m_View    = 0;
    bool                               m_IsNight = false;
    float                              m_Nearer  = 1;     // 2 halves the distance
    Vector2                            m_Turned{ 0, 0 };  // around the actor and upwards, in degrees
    Vector2                            m_DraggedFrom{ 0, 0 };
};
