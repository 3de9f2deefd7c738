#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <string_view>

/// All that the panels' framework and the shared dialogs ask of the game's features, or tell them. Nothing else in
/// this folder knows a feature.
namespace GameLink {

/// A story, the tutorial or a camera's move has the screen.
bool StoryIsTold();
/// The exploration map or the remade world lies over the main screen.
bool MainScreenIsCovered();
/// How many the player has, or "–".
std::string Diamonds();
/// Asks for a rating when the player has just finished the first stage of achievements.
void OfferRating();
/// The screen is no longer covered, though no answer has come.
void StopWaiting();

/// In the opening steps of the tutorial double clicks are refused.
bool TutorialIsOpening();
/// Whether the tutorial and the flights of icons allow a tap on this button; none when the finger is on no button.
bool AllowsTap(const NodeRef &button);

/// Before a panel opens, and when one that was open has gone.
void BeforeOpening();
void Removed(std::string_view name);
/// Screens have gone, one of a fight or a line-up among them or not: what is heard follows.
void EndMusic(bool ofFight);
/// After each closing, also when there was nothing to close; `isByNode` when the panel closed itself.
void Closed(bool isByNode);

} // namespace GameLink
