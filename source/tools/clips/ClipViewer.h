#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "tools/clips/ResourceNames.h"

#include <memory>
#include <string>
#include <vector>

class ClipRole;
class ClipStage;
class Rig;
class Text;
struct Clip;

// Shows every clip on the figure that it is made for, moment by moment. Typing looks for clips by name:
//
//     Up, Down      another clip              Space    play
//     Left, Right   a step back or on         Home     its beginning
//     Enter         pictures of all clips found, in rows, into the current folder
//     F2            colliders                 F8       with the other hand
//
// ClipMeter.h measures them. ClipStage.h lists the keys for grounds, kits and views.
class ClipViewer : public Component
{
    REFLECTED(ClipViewer);

public:
    ClipViewer();
    ~ClipViewer() override;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    struct Entry
    {
        std::string      path;  // "Clips/Shots/CoverDrive"
        Handle<ClipRole> role;
    };

    void ReadKeys();
    void Search();
    void Choose(std::size_t index);
    void ShowMoment();
    void ShowCollider(const class Collider& collider);
    void ShowColliders();
    void WriteLabel();

    class Routine      MakeSheets();
    std::vector<float> GetSheetMoments() const;

    Handle<Text>                    m_LabelText;
    Handle<GameObject>              m_Contact;  // a ball at the place of contact
    Handle<ClipStage>               m_Stage;
    std::vector<Entry>              m_Entries;
    std::vector<std::size_t>        m_Found;
    NameSearch                      m_Search;
    std::size_t                     m_Index = 0;  // in the list of found clips
    std::shared_ptr<Clip>           m_Clip;
    std::unique_ptr<Rig>            m_Rig;
    float                           m_Seconds        = 0;
    float                           m_ContactSeconds = 0;  // 0: no contact
    bool                            m_IsPlaying      = true;
    bool                            m_ShowsColliders = false;
    bool                            m_IsOtherHand    = false;
    bool                            m_IsMakingSheets = false;
    bool                            m_HasMadeSheets  = false;  // shows a message until another clip is chosen
    std::vector<Handle<GameObject>> m_Lines;                   // around colliders
};
