/*
 * Fixes the order in which a frame runs and a game ends; the workers are joined before
 * ResetGlobals takes away the Globals their work might still use.
 */
#include "engine/Engine.h"

#include "engine/base/Global.h"
#include "engine/base/Jobs.h"
#include "engine/net/Traffic.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Task.h"
#include "engine/ui/Input.h"

void Engine::Step(float seconds) {
	Traffic::Wait();
	Clock::Advance(seconds);
	RunMainQueue();
	Input::Frame();
	Scene::FixedFrames();
	Scene::Frames();
	Tasks::Frame();
	Scene::LateFrames();
	Scene::Arrange();
	Scene::Removals();
}

void Engine::End() {
	Scene::End();
	Tasks::EndAll();
	StopWorkers();
	ResetGlobals();
}
