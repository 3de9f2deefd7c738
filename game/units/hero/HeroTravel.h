#pragma once

enum class PlayerState;

/// The hero's journeys. Places are scenes (instance_def, survive_instance_def) or, from 0 downwards, special places of
/// the second chapter's map. Part of Hero.
class HeroTravel {
public:
	static void SetMoveDestination(int ScenceID);
	static void SetPlayerState(PlayerState info);
	/// After an interruption: he goes on if he is not yet where he wants to be.
	static void SetMoveState();
	/// Ends the journey, and takes the food and vigour that its length costs.
	static void PlayerIsArrive();
	/// Enters another map, without a journey.
	static void IntoMap(int SceneID);
};
