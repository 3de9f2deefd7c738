/*
 * Builds the lasting scene objects in one pass: first the log and the host, then the canvas with
 * its layers, then one node under the scene's root for each service. MainApp is added last, when
 * the others already stand.
 */
#include "game/app/StartScene.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/text/SetFont.h"
#include "game/host/DeskHost.h"
#include "game/login/channels/AndroidLoginState.h"
#include "game/login/channels/WXAPI.h"
#include "game/net/facade/Recommendations.h"
#include "game/ui/ListenMouseClick.h"
#include "game/world/clock/TimeSchedule.h"

/// Layers of the canvas, the lowest first. Maps open below the hero's head, dialogs below the sounds, and only what
/// must never be missed above them.
static constexpr const char *Layers[] = {"UICamera",   "PlayerHandPanel", "WeatherEffectPanel",
                                         "AudioPanel", "OccludedPanel",   "GameHintPanel"};

void StartScene::Build() {
	// Comes first so that engine reports made during the rest of Build are logged.
	Log::Start();
	Host::Me = std::make_shared<DeskHost>();

	NodeRef canvas = Canvas::Node();
	canvas->Add<SetFont>();
	for (const char *name : Layers) {
		std::string layout = std::string("UIPanel/") + name;
		// A layer without a layout of its name becomes a bare child node. Either way it is added
		// in the order of Layers, which sets what covers what.
		NodeRef layer = Layouts::Exists(layout) ? Layouts::Make(layout, canvas) : canvas->AddChild(name);
		layer->name = name;
		layer->Stretch();
	}

	Scene::Root()->AddChild("ListenMouseClick")->Add<ListenMouseClick>();
	Scene::Root()->AddChild("TimeSchedule")->Add<TimeSchedule>();
	Scene::Root()->AddChild("Recommendations")->Add<Recommendations>();
	Scene::Root()->AddChild("AndroidLoginState")->Add<AndroidLoginState>();
	Scene::Root()->AddChild("WXAPI")->Add<WXAPI>();
	Scene::Root()->AddChild("MainApp")->Add<MainApp>();
}
