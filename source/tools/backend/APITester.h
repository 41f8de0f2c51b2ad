#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class InputField;

// Sends a request of each kind to the in-house backend, with fixed test data, and reports the replies.
class APITester : public Component
{
    REFLECTED(APITester);

protected:
    void OnStart() override { GetMatserConfig(); }

private:
    void GetMatserConfig();
    void QueryParamTest();
    void ArgTest();
    void FBConnect();     // links the account whose one-time code was entered
    void Authenticate();  // as a test player
    void GetProfile();    // also sets a score
    void SetScore();
    void DistributeReward();
    void GetServerTime();
    void GetVersionFile();  // also downloads the files that it lists
    void GetLiveEvents();

    Handle<InputField> m_FbAccessToken;
    std::string        m_DummyUserId = "123";
};
