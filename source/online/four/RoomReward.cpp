/*
 * Claims the reward of a room so that a lost answer neither loses it nor pays it twice.
 * CollectRoomReward writes a request key into the ranked model, uploads it and asks the server.
 * The key stays in the model until the server has granted or refused the claim, and
 * ResumeRoomReward repeats an open one with the same key.
 */
#include "online/four/RoomReward.h"

#include "data/ranked/RankedDataUpdater.h"
#include "online/backend/AppService.h"
#include "online/cloud/CloudSave.h"
#include "online/rooms/KeyGenerator.h"
#include "online/session/MLManager.h"
#include "online/shops/RankedGoods.h"
#include "online/tours/EntryFees.h"
#include "user/remote/CloudBackup.h"

namespace
{
// The room's digit comes in front of these, so a request for room 3 is "3" followed by 16 letters.
constexpr int LettersOfRequest = 16;

// The first letter of the request is the room.
void GiveRoomReward(RankedUserModel& model, int roomType)
{
    switch (static_cast<UserRoomType2Pvs2P>(roomType))
    {
    case UserRoomType2Pvs2P::RoomKessel: model.mp += 500; return;
    case UserRoomType2Pvs2P::RoomSabina: model.mp += 1000; return;
    case UserRoomType2Pvs2P::RoomEden: model.mp += 2000; return;
    case UserRoomType2Pvs2P::RoomLords:
        for (const RankedPlayerDatum* card : GiveCards(model, DrawPack(RankedCardType::Platinum, false)))
            model.newPlayers.push_back(card->ID);
        return;
    case UserRoomType2Pvs2P::None: return;
    }
}

void AskForReward(std::function<void(bool)> onAnswer)
{
    const RankedUserModel* team    = RankedDataUpdater::Instance().GetModel();
    const std::string      request = team ? team->roomRewardRequest : "";
    // Without an open request the server isn't asked, which lets ResumeRoomReward be called at any
    // time.
    if (request.empty())
        return onAnswer(false);
    // The character '3' becomes the number 3. This holds for a single digit only, so room types
    // must stay below 10.
    const int roomType = request.front() - '0';
    AppService::CollectMultiplayerRewards({ MLManager::Instance().GetClient().GetUser(), roomType, request },
                                          [request, roomType, onAnswer = std::move(onAnswer)](int status) {
                                              constexpr int Done = 200, TooFewMatches = 409;

                                              RankedDataUpdater& team = RankedDataUpdater::Instance();
                                              // The same request can be under way twice, for
                                              // instance after a resume. The first final answer
                                              // clears the key, so the second no longer matches
                                              // and pays nothing. Any other status, such as a
                                              // failed connection, keeps the key for a later try.
                                              if ((status == Done || status == TooFewMatches) && team.GetModel() &&
                                                  team.GetModel()->roomRewardRequest == request)
                                                  team.Change([&](RankedUserModel& model) {
                                                      if (status == Done)
                                                          GiveRoomReward(model, roomType);
                                                      // Reward and key change in one step, so the model
                                                      // never holds a paid reward with its request still
                                                      // open. A refusal clears the key too, and the next
                                                      // claim gets a new one.
                                                      model.roomRewardRequest.clear();
                                                  });
                                              if (status == Done)
                                                  CloudBackup::UploadUserDataToCloud(false);  // no other device gets it again
                                              onAnswer(status == Done);
                                          });
}
}

void CollectRoomReward(int roomType, std::function<void(bool)> onAnswer)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    if (!team.GetModel())
        return onAnswer(false);
    // An open request is kept instead of replaced, since a new key would look like a new claim.
    // The upload's outcome is not examined: the server is asked in either case.
    if (team.GetModel()->roomRewardRequest.empty())
        team.Change([&](RankedUserModel& model) {
            model.roomRewardRequest = std::to_string(roomType) + KeyGenerator::GenerateRandomKey(LettersOfRequest);
        });
    // In the cloud first: if the answer gets lost, the player's other device repeats the request too.
    CloudSave::Instance().UploadNow([onAnswer = std::move(onAnswer)](CloudSave::Outcome) { AskForReward(onAnswer); });
}

void ResumeRoomReward()
{
    // Nobody waits for this answer. A granted reward still reaches the model inside AskForReward.
    AskForReward([](bool) {});
}
