#include "tools/backend/SaveGameTest.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "online/kit/EventRequest.h"
#include "online/kit/SignIn.h"
#include "tools/menu/ReportPanel.h"

REFLECT(SaveGameTest)
{
    METHOD(LoadProgress);
    METHOD(SaveProgress);
    METHOD(Save);
}

namespace
{
struct SampleCurrency
{
    int coins = 110;
};

struct SampleProfile
{
    std::string    userName = "Ruan";
    SampleCurrency currency;
};

struct SampleSave
{
    SampleProfile playerProfile;
};

constexpr const char* CurrencyKey = "currency";

VyreX::Callback Tell(std::string what)
{
    return [what = std::move(what)](const VyreX::Response& reply) {
        ReportPanel::Write(what + std::to_string(reply.status.code));
        ReportPanel::Write(what + reply.Error);
        ReportPanel::Write(what + reply.JsonData);
    };
}
}

REFLECT(SampleCurrency)
{
    FIELD(coins);
}
REFLECT(SampleProfile)
{
    FIELD(userName);
    FIELD(currency);
}
REFLECT(SampleSave)
{
    FIELD(playerProfile);
}

void SaveGameTest::OnStart()
{
    VyreX::AuthenticateDevice(WhileAlive(*this, [this](const VyreX::Response&) { LoadProgress(); }));
}

void SaveGameTest::LoadProgress()
{
    VyreX::LoadDataAsync(CurrencyKey, [](const VyreX::Response& reply) {
        ReportPanel::Write("LOAD RESPONSE " + (reply.HasError ? reply.Error : reply.JsonData));
    });
}

void SaveGameTest::SaveProgress()
{
    VyreX::SaveData(CurrencyKey, WriteJson(SampleCurrency()), false, Tell("Kept "));
}

void SaveGameTest::Save()
{
    const std::string json = WriteJson(SampleSave());
    ReportPanel::Write("JSON TO SAVE " + json);
    VyreX::EventRequest{ .eventKey = "SetUserStateMultiple", .eventBody = json }.Execute(
        WhileAlive(*this, [](const VyreX::Response& reply) {
            Tell("Set Respose ")(reply);
            // Save has stored it under this name; "currency" belongs to SaveProgress.
            VyreX::EventRequest{ .eventKey = "GetUserState", .eventsAttributes = { "playerProfile" } }.Execute(
                Tell("Get Respose "));
        }));
}
