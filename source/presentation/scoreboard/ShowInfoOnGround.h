#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

class Crest;
class Image;
class Text;

// A banner on the outfield, with its own camera, for two seconds before a ball: the toss before the first ball of a match, and
// once an over late in a chase what is needed.
class ShowInfoOnGround : public Component
{
    REFLECTED(ShowInfoOnGround);

protected:
    void OnStart() override;

private:
    void ShowScoreOnGround(Resume done);
    void HideScoreOnGround();
    void TakeColors(int team);

    Handle<GameObject> m_View;  // banner and camera
    Handle<Crest>      m_Crest;
    Handle<Image>      m_Band;
    Handle<Image>      m_Strip;
    Handle<Text>       m_HeaderText;
    Handle<Text>       m_InfoText;

    Resume m_Done;
    bool   m_IsShownThisOver = false;
};
