#include "online/contest/Contest.h"

#include "core/timers/GlobalTimer.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "online/contest/ContestViews.h"
#include "online/tours/EntryFees.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/remote/RemoteConfigHandler.h"

namespace
{
constexpr int Contest = 1;  // the only one there is
}

ContestTimes ContestTimes::Get()
{
    const RemoteConfigHandler& server = RemoteConfigHandler::Instance();
    std::tm                    end{};
    const std::string          text = server.GetStringValue("wcEventEndDate");
    if (!server.GetBooleanValue("wcEventActive") || !strptime(text.c_str(), "%Y-%m-%d %H:%M", &end))
        return {};
    return { true, timegm(&end), std::max<std::int64_t>(timegm(&end) - TimeWork::GlobalTimer::Instance().GetTimestamp(), 0) };
}

std::string ContestTimes::GetWords() const
{
    return seconds < 1 ? "THE CONTEST HAS ENDED." : "ENDS IN: " + Utility::FormatCountdown(seconds);
}

void OpenContest(IUIStateMachine& menu)
{
    if (!ContestTimes::Get().isRunning)
        Orvel::UI::PopupBuilder::Reset().SetTitle("CONTEST").SetDescription("THE CONTEST HAS ENDED.").SetButton("OK").Show();
    else if (RankedDataUpdater::Instance().GetModel()->contestId == Contest)
        menu.SwitchState<WorldCupEventMainMenuView>();
    else
        ResuableUIContainer::Show<WCEventWelcomeView>();
}

ContestEntry EnterContest()
{
    RankedDataUpdater&     team = RankedDataUpdater::Instance();
    const RankedUserModel& now  = *team.GetModel();
    const int              fee  = GetEntryFee(Defines::MatchType::WORLDCUP_EVENT);
    if (now.contestId == Contest)
        return ContestEntry::HadEntered;
    if (ContestTimes::Get().seconds < 1)
        return ContestEntry::TooLate;
    if (now.mp < fee)
        return ContestEntry::TooLittleMP;
    team.Change([fee](RankedUserModel& model) {
        model.contestId = Contest;
        model.mp -= fee;
    });
    return ContestEntry::Entered;
}
