#pragma once

#include "engine/reflection/Json.h"

#include <functional>
#include <string>

namespace VyreX
{
// The numbers that replies carry. The first ones are the server's, those from 786 on the kit's own.
namespace ResponseCode
{
inline constexpr int SUCCESS                   = 200;
inline constexpr int ERR_USER_EXISTS           = 1100010;  // this device already has a user, whose id is in extra_data
inline constexpr int ERR_NO_PROFILE            = 1100001;
inline constexpr int ERR_LOGIN_SESSION_EXPIRED = 1000010;
inline constexpr int TIME_OUT                  = 7860000;
inline constexpr int NO_INTERNET               = 7860001;
inline constexpr int BAD_REQUEST               = 7860002;  // refused before it was sent
inline constexpr int NO_DATA_FOUND             = 7860003;
inline constexpr int NO_REPLY                  = 7860004;  // the reply doesn't come from the game's server
}

struct Status
{
    std::string message;
    int         code = 0;
    std::string code_str;
    std::string extra_data;
};

struct Response
{
    bool        HasError = false;
    std::string Error;
    std::string JsonData;
    Status      status;

    bool GetIsSuccess() const { return !HasError && status.code == ResponseCode::SUCCESS; }

    // Reads the members beside the status. Missing ones keep their defaults.
    template <class T>
    T Read() const
    {
        T data;
        if (GetIsSuccess())
            static_cast<void>(ReadJson(JsonData, data));
        return data;
    }

    static Response MakeRefusal(const std::string& reason, int code = ResponseCode::BAD_REQUEST)
    {
        return { .HasError = true, .Error = reason, .status = { .message = reason, .code = code } };
    }
    static Response MakeSuccess(std::string json = {})
    {
        return { .JsonData = std::move(json), .status = { .code = ResponseCode::SUCCESS } };
    }
};

using Callback = std::function<void(const Response& response)>;

inline void Answer(const Callback& onAnswer, const Response& response)
{
    if (onAnswer)
        onAnswer(response);
}
}
