#include "online/team/MultiplayerMainMenuTutorial.h"

#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"

REFLECT(MultiplayerMainMenuTutorial)
{
    Base<AbstractAnimatableResuableUI>();
    METHOD(Skip);
}

namespace
{
constexpr const char* ReadKey = "MP_TUT_MAINMENU";
}

bool MultiplayerMainMenuTutorial::GetIsRead()
{
    return CachedData::Get<int>(ReadKey) != 0;
}

void MultiplayerMainMenuTutorial::Skip()
{
    CachedData::Set(ReadKey, 1);
    const auto onSkip = std::exchange(m_SkipHandler, {});
    Close();
    if (onSkip)
        onSkip();
}
