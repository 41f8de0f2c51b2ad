#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"

class Crest;
class Image;
class Text;

// A banner painted on the outfield, with a camera of its own, for two seconds before a ball: the toss before the first ball of
// a match, and once an over what is needed late in a chase.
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
