#pragma once

#include "engine/base/Json.h"
#include "game/app/Singleton.h"

namespace PeakPVP {

/// Who is still in, in no order.
class PeakPVPUserListPanel : public Singleton_Simple<PeakPVPUserListPanel> {
public:
	void Created() override;

private:
	void TakeAnswer(const Json &answer);
	void InitList(const Json &answer);
	void OnClose();
};

} // namespace PeakPVP
