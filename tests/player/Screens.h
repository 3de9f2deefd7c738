#pragma once

#include <string>

/// How a player finds his way through the screens: each of these is one thing that he does, by taps. They begin on a
/// map with no dialog over it, decide nothing, and throw Interrupted when something comes in between.
namespace Screens {

/// The topmost panel that is no map and no standing layer; empty when there is none.
std::string TopDialog();
/// One step towards being rid of it: a tap on its way out, or a little patience. After some tries he takes another way.
void Dismiss(const std::string &dialog, int tries);
/// To the end of the story that is being told, if one is.
void Listen();
/// Taps what the tutorial's hand points at, or listens to its story.
void FollowHand();

/// The scene or the home in which the hero is; 0 on the world map. All scenes of the volcano are one place.
int Place();
int PlaceOf(int scene);
/// On a map on which he walks about, with another bag than at home.
bool IsExploring();
/// From an exploration map to the world map.
void LeaveExploration();
/// One leg of the way there.
void HeadFor(int place);
/// Until a screen opens: that of the place, or of something on the way.
void AwaitArrival();

/// Taps what lies at that place of the list.
void LookAtInBag(int index);
/// From the bag: eats it, opens it, or puts on the piece at that place of the list.
void UseFromBag(int index);
void SellFromBag(int index); ///< the whole stack
void Build(int device);
void Craft(int recipe, int count);
/// False when he is not tired yet.
bool Sleep(int hours);

/// Whether a team of that event stands on the open scene.
bool CanMeet(int event);
/// Fights one, with all cards that he may carry; or works on so many.
void Meet(int event, int count);
void Touch(int widget);
/// Answers the screen that comes before a fight or a piece of work, if it is there.
void AcceptChallenge(int count = 1);

void HandInSceneTask(int task);
/// Hands in the story's task, or takes it on.
void PressStoryTask();
void PressSideTask(int list);

} // namespace Screens
