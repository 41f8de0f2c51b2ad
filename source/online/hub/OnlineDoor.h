#pragma once

#include "core/singletons/Manager.h"
#include "engine/Handle.h"

#include <functional>

class Text;
class Image;
struct MLEventData;

// The entrance to everything that needs the game's server. A player without a connection waits here: the screen opens as soon
// as the line is connected, or a message explains how to get a server.
class OnlineDoor : public Manager<OnlineDoor>
{
    REFLECTED(OnlineDoor);

public:
    enum class Line { Closed, Opening, Open };

    Line GetLine() const;
    void OpenLine();  // does nothing if it is already open

    // Calls `enter` once, now or later, if `screen` is still shown.
    void Enter(const Component& screen, std::function<void()> enter);
    // Or asks whether to go on here, if the player is online on another device. Another try is like `Enter`.
    void ExplainServers(const Component& screen, const std::function<void()>& enter);

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;

private:
    bool GetIsAwaited() const;
    void OnMLEvent(const MLEventData& news);
    void AskToTakeOver();
    void TakeOver(bool endsMatch);

    bool                    m_HasFailed = false;
    Handle<const Component> m_Screen;
    std::function<void()>   m_Enter;
};

// Shows the state of the connection. It also retries by itself, so it notices when a server comes back.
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
