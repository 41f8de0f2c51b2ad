#pragma once

#include "core/singletons/Manager.h"
#include "engine/Handle.h"

#include <functional>

class Text;
class Image;
struct MLEventData;

// The way into everything that needs the game's server. Whoever has no connection yet waits at the door: it opens as soon as the line
// stands, or says how to get a server.
class OnlineDoor : public Manager<OnlineDoor>
{
    REFLECTED(OnlineDoor);

public:
    enum class Line { Closed, Opening, Open };

    Line GetLine() const;
    void OpenLine();  // unless it stands

    // `enter` is called once, now or later, as long as `screen` is shown.
    void Enter(const Component& screen, std::function<void()> enter);
    void ExplainServers();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnMLEvent(const MLEventData& news);

    bool                    m_HasFailed = false;
    Handle<const Component> m_Screen;
    std::function<void()>   m_Enter;
};

// Shows how the line stands. It tries again by itself, so a server that comes back is found.
class OnlineMark : public Component
{
    REFLECTED(OnlineMark);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    void OnTap();

    Handle<Text>  m_Words;
    Handle<Text>  m_Ping;
    Handle<Image> m_Light;
    float         m_SecondsToTry = 0;
};
