/*
 * Turns what the fight writes into a FightUnit into movement, fading and rising text. A frame
 * takes the waiting hints, begins or continues a move, settles whether the unit is dead and then
 * fades the picture accordingly. Texts and revival health are taken out of the unit when they are
 * used, so they show once, and the end of a move is written back as an Idle UnitState.
 */
#include "game/fight/replay/views/NewFightAnimationPlay.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Text.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/records/FightRecord.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/group_skill_passivity_def.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// Speeds up the moves only: at 2 a move takes 0.225 seconds, while fading and rising lines keep
// their pace.
Global<float> NewFightAnimationPlay::AnimationSpeed{1};

namespace {

constexpr float MoveTime = 0.45f, FadeTime = 0.5f, LineGap = 0.2f; // seconds
constexpr float Lunge = 46, Recoil = 14, Sidestep = 34, DamageSize = 30;
constexpr float LineHeight = 22, LineSpeed = 44;
constexpr float HiddenAlpha = 0.5f;

/// A line of text that rises, fades and removes itself.
class RisingLine : public Component {
public:
	void Frame() override {
		constexpr float Lifetime = 1, Fading = 0.3f;
		age += Clock::Step();
		node->offset.y += LineSpeed * Clock::Step();
		// Fully opaque until 0.7 seconds, since the quotient is clamped to 1; at 0.85 seconds it
		// is 0.5, and at 1 second it is 0.
		node->Get<Group>()->alpha = std::clamp((Lifetime - age) / Fading, 0.0f, 1.0f);
		if (age >= Lifetime) node->Remove();
	}

private:
	float age = 0;
};

} // namespace

void NewFightAnimationPlay::Init(std::shared_ptr<NewFightData> data, std::shared_ptr<FightUnit> unitInfo,
                                 NodeRef hints) {
	fightData = std::move(data);
	unit = std::move(unitInfo);
	hintLayer = hints;
	look = node->Get<Group>();
	button = Find<Button>("");
}

void NewFightAnimationPlay::Frame() {
	if (!unit) return;
	TakeHints();
	// A new move begins only from Idle. A state written during a move does not interrupt it and is
	// overwritten when the move ends, so whoever sets one has to wait for Idle.
	if (move == Idle && unit->UnitState != Idle) BeginMove();
	if (move != Idle) Move();
	WatchLife();
	Fade();
}

// Moves

void NewFightAnimationPlay::BeginMove() {
	move = unit->UnitState;
	progress = 0;
	node->Parent()->SetOrder(node->Parent()->Parent()->Count() - 1);
	At("Injure")->Show(move == IsHit);

	std::string damage = std::exchange(unit->DamageString, {});
	// Text such as "12_5" becomes a red 12 with 5 in brackets, in the template's size. Without an
	// underscore the text is shown as it is, in the larger damage size.
	if (auto reflected = Split(damage, "_"); reflected.size() >= 2)
		ShowLine(Format("<Color=#ab0e0e>{0}{1}</Color>", reflected[0], Punctuation::Bracketed(reflected[1])));
	else
		ShowLine(damage, DamageSize);
	for (std::string &line : std::exchange(unit->SpacialDamagHintList, {})) ShowLine(line);
}

void NewFightAnimationPlay::Move() {
	progress = std::min(progress + Clock::Step() * *AnimationSpeed / MoveTime, 1.0f);
	// Half a sine wave carries the picture out and back: an attack reaches 46 forwards at progress
	// 0.5. At the end the swing is set to exactly 0, so no rounding error leaves the picture off
	// its place.
	float swing = progress < 1 ? std::sin(progress * std::numbers::pi_v<float>) : 0;
	float forwards = unit->IsPlayers() ? 1 : -1;
	node->offset.x = forwards * swing * (move == Attacks ? Lunge : move == IsHit ? -Recoil : -Sidestep);
	node->angles.z = move == IsHit ? forwards * swing * 6 : 0;
	if (progress < 1) return;
	At("Injure")->Show(false);
	unit->IsNormalAtt = false;
	unit->UnitState = move = Idle;
}

// Falling and rising

void NewFightAnimationPlay::WatchLife() {
	// A dead unit only waits for revival health here; the brink is not considered again before the
	// next frame.
	if (isDead) {
		if (unit->ReLiveHp >= 1) unit->Hp = std::exchange(unit->ReLiveHp, 0);
		isDead = unit->Hp <= 0;
		return;
	}
	const EndangeredData &brink = unit->endangeredData;
	int round = fightData->NowRoundNum;
	bool isAtBrink = brink.IsActivate && brink.StartRoundNum <= round && round <= brink.MaxRoundNum;
	if (unit->Hp > 0) {
		unit->ReLiveHp = 0; // meant for a unit that had fallen
		// At the brink a unit that would fall is kept at 1, as often as needed, until it is healed
		// to 2 or more. So 0 becomes 1 (Held), a heal to 40 makes it Healed, and the next fall to
		// 0 is final.
		if (isAtBrink && unit->Hp >= 2 && EndangeredState == Hold::Held) EndangeredState = Hold::Healed;
	} else if (isAtBrink && EndangeredState != Hold::Healed) {
		unit->Hp = 1;
		EndangeredState = Hold::Held;
	} else {
		isDead = true;
		// The next frame already revives the unit, so the normal fade would hardly have begun.
		// From 0 the picture fades in again.
		if (unit->ReLiveHp >= 1) look->alpha = 0; // or nobody would see that it fell
	}
}

void NewFightAnimationPlay::Fade() {
	int round = fightData->NowRoundNum;
	// The hidden state is worked out anew only on a change. The flag is just read here, because
	// UnitHintIconShow clears it; the number of buffs can still reveal a change when the flag is
	// already gone.
	if (!isDead && round >= 1 &&
	    (round != NowRoundNum || unit->IsNeedUpdateBuff || unit->BuffList.size() != buffCount)) {
		NowRoundNum = round;
		buffCount = unit->BuffList.size();
		IsHide = NewFightSkillModule::Hide(*unit, round);
	}
	// Alpha changes by 2 a second, so full to fallen takes 0.5 seconds and full to hidden 0.25.
	look->alpha = MoveTowards(look->alpha, isDead ? 0 : IsHide ? HiddenAlpha : 1, Clock::Step() / FadeTime);
	button->Enable(!isDead);
}

// Lines

void NewFightAnimationPlay::TakeHints() {
	// The list is swapped for an empty one before the loop, so these hints cannot show again in
	// the next frame.
	for (UnitFightRecord &hit : std::exchange(unit->SkillHintList, {})) {
		ShowLine(hit.InjuredDesc, DamageSize);
		if (!hit.SpecialDamageList2.empty()) Run(ShowOneByOne(hit.SpecialDamageList2));
	}
	for (std::string &line : std::exchange(unit->HintList, {})) ShowLine(line);

	// One of the three flags is enough to show both the buff and the talisman amounts, and then
	// all three are cleared.
	if (!unit->IsRecoveryPhase && !unit->IsNeedShowBuffHint && !unit->IsNeedShowTalismanHint) return;
	unit->IsRecoveryPhase = unit->IsNeedShowBuffHint = unit->IsNeedShowTalismanHint = false;
	for (const auto &[skill, amount] : std::exchange(unit->UseBuffDic, {}))
		if (CSV::group_skill_passivity_def::Find(skill))
			ShowLine(NewFightSkillModule::GetBuffDamageHint(skill, float(amount)));
	std::vector<std::string> lines;
	for (const auto &[talisman, amount] : std::exchange(unit->UseTalisman, {}))
		lines.push_back(NewFightSkillModule::GetTalismanDamageHint(talisman, float(amount)));
	if (!lines.empty()) Run(ShowOneByOne(std::move(lines)));
}

// Takes the lines by value, because the coroutine goes on after the caller's list is gone. The
// first line waits too, so three lines come after 0.2, 0.4 and 0.6 seconds.
Task NewFightAnimationPlay::ShowOneByOne(std::vector<std::string> lines) {
	for (std::string &line : lines) {
		co_await Seconds(LineGap);
		ShowLine(line);
	}
}

/// A line stands under the last one as long as that is still in its way.
void NewFightAnimationPlay::ShowLine(std::string text, float size) {
	if (text.empty()) return;
	auto risen = float(Clock::Game() - std::exchange(lastLineTime, Clock::Game())) * LineSpeed;
	// A second line at the same instant starts 22 lower; one that follows the first after 0.2
	// seconds starts 13.2 lower, as the first has risen 8.8. After half a second the way is clear
	// and the depth is 0 again.
	lineDepth = std::max(lineDepth + LineHeight - risen, 0.0f);
	NodeRef line = PanelUtil::CloneObj(hintLayer->At("Text"), hintLayer);
	line->name = "Line";
	// Measured from the item and not from the moving picture, so a lunge does not shift the text.
	// The hint layer must therefore share the origin of the units' parent.
	line->SetLocalPos(node->Parent()->LocalPos() - Vec3(0, lineDepth));
	// Without the first letter the pattern fits both "Color" and "color".
	text = Replace(NewFightSkillModule::InPlayersLanguage(std::move(text)), "olor=green>", "olor=#8FDB6B>");
	line->Get<Text>()->text = std::move(text); // plain green is too dark for an outline
	if (size > 0) line->Get<Text>()->size = size;
	line->Add<RisingLine>();
}
