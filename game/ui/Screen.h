#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

/// Which taps it takes, what a screen does to the world, and where it lies. It says so beside its name, and only what
/// differs from an ordinary dialog:
///
///     COMPONENT_NAME(MuseumPanel)
///     SCREEN(MuseumPanel, .isMap = true)
struct Screen {
	enum Taps {
		Outer,   ///< those that count around it, which on a screen is every tap
		Free,    ///< every tap
		Guided,  ///< what the tutorial lets through; a tap on the button that it points at leads it on
		Pausing, ///< the same, and nothing while a screen above has stopped the world
	};
	/// Which taps count on its buttons, and on those of classes that derive from it. Each tap is asked about once,
	/// before the button's handler hears of it. A part of many screens may say so too.
	Taps taps = Outer;
	/// Parts and buttons of it for which something else holds, by path: `.parts = {{"Ret", Screen::Free}}`
	std::vector<std::pair<std::string_view, Taps>> parts = {};

	/// How fast the world's clock goes behind it: 1 as always, 0 not at all. It is asked again and again, so a screen
	/// may stop the world only at times. Of several screens the slowest counts.
	float (*world)() = nullptr;

	/// Whether nobody may close it now, by whichever name. It is asked at each try.
	bool (*isHeld)() = nullptr;

	/// The player is there, or these are the buttons of such a place: a journey closes it, and so does the end of a
	/// game.
	bool isMap = false;
	/// A fight, or what prepares one. The monsters' multipliers last until no such screen is open.
	bool isFight = false;
	/// It decides what follows when the hero has died.
	bool settlesDeath = false;
	/// It stops the hero on his way, and he walks on afterwards.
	bool haltsHero = false;
	/// The player sees neither health nor food there, and cannot feed his hero: nobody dies of an hour's hunger.
	bool hidesHealth = false;

	/// It brings its own music, after which that of the island is heard again.
	bool hasMusic = false;
	bool isQuiet = false; ///< opens without a sound
	/// It is no dialog: it stays when they are swept away, and nobody waits until it is closed.
	bool stays = false;
	bool hidesMainScreen = false;
	bool isOffer = false; ///< of the service: it keeps the scale of its layout, and a new game begins without
	/// The screen right below which it lies, or right above; else it is the topmost dialog.
	std::string_view under = {}, over = {};
	/// Where it lies while certain screens are open. The first place counts of which both are.
	struct Place {
		std::string_view whileOpen, under;
	};
	std::vector<Place> places = {};

	/// For `world`.
	static float Still() { return 0; }
	static float SlowAsMenu();
	static float SlowAsFight();

	/// For `places`: above all but the tutorial and the toasts.
	static std::vector<Place> UnderGuide() {
		return {{"GuidePanel", "GuidePanel"}, {"GameHintPanel", "GameHintPanel"}};
	}

	/// How fast the open screens let the world go. With a panel, or anything in it, only those above it count: a dialog
	/// that was opened over a standing world can be answered.
	static float WorldSpeed(const NodeRef &inPanel = {});
	/// Then most buttons take no taps.
	static bool WorldStands(const NodeRef &inPanel = {}) { return WorldSpeed(inPanel) == 0; }
	/// Whether a screen is open of which this is true: `AnyOpen(&Screen::isFight)`
	static bool AnyOpen(bool Screen::*what);

	/// Whether a tap there counts. Buttons need not ask; what is none, such as something on a map, asks once for each.
	static bool TakesTap(const NodeRef &pressed);

	/// What the panel of that name says of itself.
	static const Screen &For(std::string_view panel);
	template<class T> struct Of {
		explicit Of(const Screen &screen) { Describe(typeid(T), screen, IsOne); }
		static bool IsOne(const Component &other) { return dynamic_cast<const T *>(&other); }
	};
	/// A panel has the name of its class, without the namespace.
	static std::string NameOf(const std::type_info &type);

	/// LoadPanel tells of each panel that it has put on the canvas.
	static void Opened(const NodeRef &panel);

private:
	static void Describe(const std::type_info &type, const Screen &screen, bool (*isOne)(const Component &));
	static const Screen *TapRule(const Component &part);
};

#define SCREEN(Class, ...) static const Screen::Of<Class> screenOf##Class({__VA_ARGS__});
