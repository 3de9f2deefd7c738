#include "game/ui/Uncovered.h"

#include "engine/base/Jobs.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"

Global<Signal<>> Uncovered::screens;
static Global<bool> isToldSoon;

namespace {

/// Stands beside a text whose words follow what the player has.
class KeptWords : public Component {
public:
	std::function<std::string()> words;

	void Created() override {
		Uncovered::screens->Add(*this, [this] { Follow(); });
	}
	void Shown() override { Follow(); }
	/// Companions bring something, or an answer comes late: not only what closes above changes things.
	void Frame() override {
		constexpr double Pause = 0.25; // seconds
		if (Clock::Real() < lookAgain) return;
		lookAgain = Clock::Real() + Pause;
		Follow();
	}
	void Say() { node->Get<Text>()->text = said = words(); }

private:
	void Follow() {
		if (words && node->Get<Text>()->text == said) Say();
	}
	std::string said;
	double lookAgain = 0;
};

} // namespace

void Uncovered::Tell() {
	if (std::exchange(*isToldSoon, true)) return;
	OnMain([] {
		*isToldSoon = false;
		(*screens)();
	});
}

void Uncovered::Keep(const Ref<Text> &text, std::function<std::string()> words) {
	auto kept = text->node->Get<KeptWords>();
	if (!kept) kept = text->node->Add<KeptWords>();
	kept->words = std::move(words);
	kept->Say();
}
