#pragma once

#include "engine/Handle.h"
#include "presentation/cameras/ReplayCamType.h"

#include <vector>

// Finds what the cameras film in the running match. Each function returns null if the scene has no such object.

GameObject* FindCameraSubject(CameraSubject subject);
GameObject* FindCameraRig(CameraWearer wearer);
GameObject* FindBallTaker();                       // the player who goes for the ball that was hit
GameObject* FindBallHolder();                      // the player who has the ball now, perhaps after a throw
GameObject* FindChaser();                          // the fielder who runs after a ball that nobody stops on its way to a four
GameObject* FindStumpsGuard(bool isAtKeepersEnd);  // the keeper, or the player who takes throws at the bowler's end

float GetSideX(CameraSide side);  // its sign is the side

GameObject* FindRunnerInDanger();  // the batsman who is run out if the ball comes in now; none while nobody runs

std::vector<Handle<GameObject>> FindPeopleOtherThan(const GameObject* subject);

// Places along the way of both batsmen near the wicket at that end.
std::vector<Vector3> GetRunnersWays(float stumpsZ);

// Places along the way of the fielders who run to the ball too, but leave it to another.
std::vector<Vector3> GetSupportersWays();

// Places of the bowler's umpire from now on: he may be on his way to where he watches a run-out.
std::vector<Vector3> GetUmpiresWay();

void SetSeenThrough(SeenThrough who, bool isSeenThrough);
