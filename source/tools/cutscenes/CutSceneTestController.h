#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/cutscenes/CutSceneChoice.h"
#include "tools/clips/ResourceNames.h"

#include <string>
#include <vector>

class Routine;
class Text;
class TimeLineManager;
enum class SceneCue;

// Shows every timeline of content/CutScenes with the cast of a match that waits for its first ball: first all in a row.
//
//     Typing    only those with these letters in their names      Space    pause, resume
//     Up, Down  the previous and the next one                     Tab      mirrored
//     F2        all of them in a row, or no more                  Enter    contact sheets: cutscenes-1.png and so on
class CutSceneTestController : public Component
{
    REFLECTED(CutSceneTestController);

public:
    void Play();   // does nothing while this one runs
    void Pause();  // or resumes
    void PlayNext();
    void PlayPrevious();
    void PlayAll();
    void StopAll();

    // Chooses like a match, which alternates between variants.
    void showBowlingChangeCutscene();
    void showFallOfWicketCutScene();

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void    Search();
    void    ReadKeys();
    void    PlayOccasion(SceneCue cue);
    void    WriteLabel(const std::string& shot = {});
    Routine MakeSheets();

    Handle<TimeLineManager> m_Stage;
    Handle<Text>            m_LabelText;
    Handle<GameObject>      m_Buttons;

    CutSceneChoice           m_Choice;
    NameSearch               m_Search;
    std::vector<std::string> m_Found;
    std::string              m_Shown;  // the last one that was played
    std::size_t              currIndex        = 0;
    bool                     m_IsReady        = false;
    bool                     m_IsMirrored     = false;
    bool                     m_IsPlayingAll   = false;
    bool                     m_IsMakingSheets = false;
};
