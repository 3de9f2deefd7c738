/*
 * Plays a two-second effect on its node: Init notes the start, and Frame then throws the node up
 * and down while the cover turns white in the first second and clears in the second. JitterST
 * steers it all, as Frame does nothing while it is 0.
 */
#include "game/home/invasion/CameraJitter.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"

COMPONENT_NAME(CameraJitter)

Global<Ref<CameraJitter>> CameraJitter::Me;

static constexpr float JitterTime = 2, OccludeTime = 1; ///< seconds
static constexpr float JitterRange = 10, OccludeSpeed = 1;

NodeRef CameraJitter::Cover() const { return Scene::Root()->At("Canvas")->At("OccludedPanel")->At("Image"); }

void CameraJitter::FirstFrame() { Cover()->Find<Image>("")->color = {1, 1, 1, 0}; }

void CameraJitter::Init(CameraJitterType type) {
	jitterType = type;
	Cover()->Show(true);
	JitterST = Clock::Game();
}

void CameraJitter::Frame() {
	if (JitterST <= 0) return;
	double passed = Clock::Game() - JitterST;
	float &alpha = Cover()->Find<Image>("")->color.a;
	if (passed >= JitterTime) {
		alpha = 0;
		node->SetLocalPos({});
		JitterST = 0;
		return;
	}
	node->SetLocalPos({0, JitterRange * Direction});
	Direction = -Direction;
	if (passed < OccludeTime) {
		alpha = std::min(1.0f, alpha + OccludeSpeed * Clock::Step());
		return;
	}
	// Reached on each frame of the second half, not once, so whatever is set here has to bear
	// repetition.
	if (jitterType == CameraJitterType::HomeInvasion) {
		PlayerData::Me->homeInvasion->IsShowEntrance = true;
		int &state = PlayerData::Me->homeInvasion->TowerState; // a quick reader is further already
		state = std::max(state, 1);
	}
	alpha -= OccludeSpeed * Clock::Step();
}
