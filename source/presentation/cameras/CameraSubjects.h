#pragma once

#include "engine/Handle.h"
#include "presentation/cameras/ReplayCamType.h"

#include <vector>

// Who and what the cameras film in the running match. Each is none where the scene lacks it.

GameObject* FindCameraSubject(CameraSubject subject);
GameObject* FindCameraRig(CameraWearer wearer);
GameObject* FindBallTaker();                       // who goes for the ball that was hit
GameObject* FindBallHolder();                      // and who has it now, once somebody does: perhaps after a throw
GameObject* FindStumpsGuard(bool isAtKeepersEnd);  // the keeper, or whoever takes throws at the bowler's end

float GetSideX(CameraSide side);  // its sign is the side

std::vector<Handle<GameObject>> FindPeopleOtherThan(const GameObject* subject);

// Where the batsmen run to and from the wicket at that end, place by place.
std::vector<Vector3> GetRunnersWays(float stumpsZ);

void SetSeenThrough(SeenThrough who, bool isSeenThrough);
