/*
 * Lists the enumerators of five fielding enums for the reflection macros: field positions, fielder
 * animations, keeper animations, field presets and hands. The enums come from the headers in
 * core/defines, and the lists here are written out by hand, so a change to an enumerator there has
 * to be carried over to its list. There are no functions and there is no order of calls to keep.
 * The two animation enums share many names, such as kNone, Stumping and TwoStepMove, so a name
 * identifies a value only together with its enum.
 */
#include "core/defines/FielderAnimation.h"
#include "core/defines/FielderType.h"
#include "core/defines/HandType.h"
#include "core/defines/KeeperAnimation.h"
#include "core/defines/PresetFieldingMode.h"
#include "engine/reflection/Reflect.h"

// The numbers in the names have gaps, so a name can't be formed by counting up: MidOn has 2 and 4,
// ShortThirdMan 1 and 3, and BackwardsSquareLeg starts at 2. The animation lists do the same. The
// fielders' idles are v1, v2, v4, v6, v8, v9 and v10, seven in all, and
// FieldingManager::TakeNextIdle walks through them by enum value, not by the number in the name.
// An enumerator placed between kIdle_v1 and kIdle_v10 in the enum would therefore join that
// rotation.
REFLECT_ENUM(FielderType, None, FineLeg1, FineLeg2, LongLeg1, LongLeg2, LongLeg3, DeepSquareLeg1, DeepSquareLeg2,
             DeepSquareLeg3, DeepMidWicket1, DeepMidWicket2, DeepMidWicket3, LongOn1, LongOn2, LongOn3, LongOff1, LongOff2,
             LongOff3, DeepExtraCover1, DeepExtraCover2, DeepExtraCover3, DeepPoint1, DeepPoint2, DeepPoint3, WideThirdMan1,
             WideThirdMan2, WideThirdMan3, ThirdMan1, ThirdMan2, ThirdMan3, ShortFineLeg1, BackwardsSquareLeg2,
             BackwardsSquareLeg3, BackwardsSquareLeg4, BackwardsSquareLeg5, SquareLeg2, SquareLeg3, SquareLeg4, MidWicket2,
             MidWicket3, MidOn2, MidOn4, MidOff2, MidOff4, Cover3, ExtraCover2, Point2, Point4, BackwardPoint1, ShortThirdMan1,
             ShortThirdMan3, LegSlip1, Gully2, Slip1, Slip2, Slip3, ShortLeg, SillyPoint, TotalPos)
REFLECT_ENUM(FielderAnimation, kNone, kPickTurnLeftHand, kPickTurnRightHand, kPickBothHandRightDir_Var3,
             kPickBothHandLeftDir_Var3, kPickBothHandRightDirection_Variation2, kPickBothHandRightDirection_Variation1,
             kRunDivePickThrowRightDirection, kFrontDiveStraight, kRunCatch, kCatchKneeRight, kCatchWaistRight,
             kCatchChestRight, kCatchKneeStraight, kCatchWaistStraight, kCatchChestStraight, kPickChestRight, kPickWaistRight,
             kPickKneeRight, kPickChestStraight, kPickWaistStraight, kPickKneeStraight, kRunFromIdle, kIdleFromRun, kReady,
             kReadyForField, kIdleFromReadyForField, kReadyForSlip, kReadyForDirectionalCatch, kCMiddleCollection,
             kRUpperCollection, kRMiddleCollection, kRLowerCollection, kCUpperCollection, kCLowerCollection, kLUpperCollection,
             kLMiddleCollection, kLLowerCollection, kRDive, kRCatchB, kRCatchC, kCatchA, kCatchWithJump, kLDive, kCatchB,
             kCatchC, kIdleReset, kCUpperCollection_Variant1, kCWaistCollection, kPickTurnThrow, kRCatchWithJump,
             kRUpCollectStep, kRMidCollectStep, kRLowCollectStep, kRUpJump, kRMidump, kRLowJump, kROneHandCatch,
             kRDivePickThrow, kRightChestStepCollect, kRightLowStepCollect, kRightMidStepCollect, kRightUpStepCollect, kThrow,
             kRunToStop, kAboveHeadCatch, kRunTurnBackCatch, kRunTurnBack, kRunTurnFrontCatch, kRunTurnSideCatch,
             kSlidePickTurnBackFrontSide, kSlidePickTurnRightSide, kBackRunCatch_v1, kBackRunCatch_v2, kBackRunCatch_v3,
             kIdleFromReady, TwoStepMove, OneStepMove, ReadyForStumping, CollectAroundStump, Stumping, StumpingAppeal, kIdle_v1,
             kIdle_v2, kIdle_v4, kIdle_v6, kIdle_v8, kIdle_v9, kIdle_v10, kIdleAfterLongWait, kAppeal_v3, kAppeal_v4,
             kAppeal_v5, kAppeal_v6, kWicketCelebration_v1, kWicketCelebration_v2, kWicketCelebration_v3, kWicketCelebration_v4,
             kWicketCelebration_v5, kWicketCelebration_v6, kWicketCelebration_v7, kWicketCelebration_v8, kRunFromAnyState,
             kBallRubb, kLeaveHint, ThrowFromBoundary, ThrowFromInnerCircle, SideThrow)
REFLECT_ENUM(KeeperAnimation, kNone, Stance, Ready, MoveLeft, MoveRight, Walk, Run, UpperCollectionRight, MiddleCollectionRight,
             LowerCollectionRight, UpperCollectionCenter, MiddleCollectionCenter, MiddleCollectionCenter2,
             LowerCollectionCenter, UpperCollectionLeft, MiddleCollectionLeft, LowerCollectionLeft, StumpingAppeal,
             StumpingVariation1, StumpingVariation2, StumpingVariation3, StumpingVariation4, StumpingVariation5,
             UpperCollectionRightJump, MiddleCollectionRightJump, LowerCollectionRightJump, UpperCollectionLeftJump,
             MiddleCollectionLeftJump, LowerCollectionLeftJump, UpperCollectionRightStep, MiddleCollectionRightStep,
             LowerCollectionRightStep, UpperCollectionLeftStep, MiddleCollectionLeftStep, LowerCollectionLeftStep,
             UpperCollectionRightVariant1, MiddleCollectionRightVariant1, LowerCollectionRightVariant1,
             UpperCollectionLeftVariant1, MiddleCollectionLeftVariant1, LowerCollectionLeftVariant1, UpperCollectionRightWide,
             MiddleCollectionRightWide, ChestCollectionRightWide, LowerCollectionRightWide, LowerCollectionRightSkidWide,
             UpperCollectionLeftWide, MiddleCollectionLeftWide, ChestCollectionLeftWide, LowerCollectionLeftWide,
             LowerCollectionLeftSkidWide, UpperCollectionAboveHeadRight, UpperCollectionAboveHeadLeft,
             LowerCollectionRightJumpVariant1, LowerCollectionLeftJumpVariant1, LowDiveKendrelRight, LowDiveKendrelLeft,
             KeeperLowCatch, KeeperRLowCollect, KeeperCMiddleCollection, KeeperRMidCollect, KeeperROneHandCatch, KeeperRUpJump,
             AppealAfterStumping, Stumping, TwoStepMove, OneStepMove, CollectAroundStump, StumpingMiddleCollection,
             StumpingUpperCollection, kIdle, kIdleMove_v1, kIdleMove_v2, kIdleMove_v3, kIdleMove_v4, kIdleMove_v6, kIdleMove_v7,
             kIdleMove_v8, kIdleMove_v9, kIdleMove_v10, kAppeal_v1, kAppeal_v2, kAppeal_v3, kAppeal_v4, kWicketCelebration_v1,
             kWicketCelebration_v2, kWicketCelebration_v3, kWicketCelebration_v4, kWicketCelebration_v5, kStumpingSettle,
             kStumpingFront, kStumpingDiagonalStretched, kStumpingDiagonal, kStumpingUnderArmThrow,
             kStumpingUnderArmThrowDiagonal, PickStraightGround, PickStraightWaist, PickStraightKnee, PickStraightChest,
             ReadyForDirectionalCatch, CatchStraightAboveHead, CatchStraightHead, PickRightWaist, PickRightKnee, PickRightChest,
             PickRightGroundOneHand)
REFLECT_ENUM(PresetFieldingMode, kFieldingAttacking, kFieldingDefend, kFieldingNormal)
REFLECT_ENUM(HandType, kNone, kBoth, kLeft, kRight)
