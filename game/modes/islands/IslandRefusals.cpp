#include "game/modes/islands/IslandRefusals.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

#include <map>

namespace IslandsPlunder {

bool Refusals::MayFight(const Json &answer) {
	int code = answer["code"].Int();
	return code == 10000 || code == 20000;
}

bool Refusals::IsJudged(const Json &answer) {
	constexpr int Broken = 500;
	auto code = ReadInt(answer["code"].AsText());
	return code && *code != Broken;
}

void Refusals::Tell(const Json &answer) {
	enum : int {
		NoTryLeft = 2844,
		NoPlaceLeft = 2845,
		IsProtected = 2847,
		IsFoughtFor = 2849,
		Truce = 2891,
		Maintenance = 2936,
		OtherWaters = 2944,
		IsInQueue = 2966,
		TooLate = 2967
	};
	static const std::map<int, int> Reasons = {{30000, Truce},       {40000, Maintenance}, {17707, IsProtected},
	                                           {17708, NoTryLeft},   {17709, NoPlaceLeft}, {17717, OtherWaters},
	                                           {17730, OtherWaters}, {17731, OtherWaters}, {20008, IsFoughtFor},
	                                           {17723, IsInQueue},   {17734, TooLate}};
	auto reason = Reasons.find(answer["code"].Int());
	reason == Reasons.end() ? TellCode(answer) : Toast(reason->second);
}

void Refusals::TellCode(const Json &answer, std::function<void()> closed) {
	if (answer.IsNull()) { // as has been told
		if (closed) closed();
	} else if (auto dialog = Open<SmallHintPanel>()) {
		dialog->Init_2(Word(Words::Note), Word(Words::ErrorCode) + answer["code"].AsText(), Word(Words::OK), "",
		               std::move(closed));
	}
}

} // namespace IslandsPlunder
