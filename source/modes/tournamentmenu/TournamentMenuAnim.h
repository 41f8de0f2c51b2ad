#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <string>
#include <vector>

class GameObject;
class Image;
class Text;
class UiRect;
struct Sprite;

// Presents a tournament on its home screen, in turns: the cup and the name over a bar that fills, then a heading and its news.
class TournamentMenuAnim : public Component
{
    REFLECTED(TournamentMenuAnim);

public:
    void Show(std::shared_ptr<Sprite> cup, const std::string& name, const std::string& heading, const std::string& news);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    enum class Turn { Pause, Main, Heading, News };

    struct Part
    {
        Handle<UiRect> rect;
        Vector2        from;  // the start of its slide
        Turn           turn;  // the one in which it appears
        Vector2        rest{ 0, 0 };
    };

    float GetSecondsSince(Turn turn) const;  // 0 before it has begun
    void  Pose() const;

    Handle<GameObject> m_MainPanel;
    Handle<Image>      m_ImageCup;
    Handle<Text>       m_TournamentName;
    Handle<Image>      m_ImageFill;
    Handle<GameObject> m_StatsPanel;
    Handle<Text>       m_TextHeader;
    Handle<Text>       m_StatInfo;

    std::vector<Part> m_Parts;
    Turn              m_Turn    = Turn::Pause;
    float             m_Seconds = 0;  // of the present turn
};
