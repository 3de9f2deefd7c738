#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "game/home/invasion/rules/Lattice.h"

#include <deque>

/// Base of everything that fights or is fought over on the map of the invasion. It holds its record, and is found by
/// it.
class InvasionUnit : public Panel {
public:
	/// Normal, or larger for that of a blast.
	enum DamageType { 普通伤害, 爆炸伤害 };

	/// Empty while the record has no unit on the map.
	static Ref<InvasionUnit> Of(const void *record);

	/// Lets a figure rise from it.
	virtual void DamageText(const std::string &hint, DamageType type = 普通伤害);

	void Removed() override;

protected:
	/// Finds its widgets, and from now on stands for that record, which the derived class has to keep alive.
	void Embody(const void *record);
	/// The clock is stopped, or the tutorial has one more thing to say.
	static bool StandsStill();
	/// Seconds of game time, as the records keep them.
	static float Now() { return float(Clock::Game()); }

	void ShowPicture(const Sprite *sprite);
	/// Moves it towards the middle of its cell, and turns it that way.
	void Glide(Cell to, float secondsForACell);

	Ref<Image> picture, lifeFill;
	NodeRef lifeBar;

private:
	const void *embodied = nullptr;
	std::deque<NodeRef> hints;
};

/// The seven pictures of an explosion, played over a unit that fades in it.
class BlastAnimation {
public:
	bool IsPlaying() const { return isPlaying; }
	void Begin() {
		isPlaying = true;
		AnimationIndex = 0;
	}
	/// True in the one frame in which it does its harm.
	bool Step(Node &unit);

private:
	bool isPlaying = false;
	int AnimationIndex = 0;
	double AnimationST = 0;
};
