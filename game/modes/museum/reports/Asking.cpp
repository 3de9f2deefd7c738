/*
 * Sends one request behind the loading panel and sorts its answer into lost, done or refused. Tell
 * is the plain dialog for messages with a single button.
 */
#include "game/modes/museum/reports/Asking.h"

#include "game/app/Words.h"
#include "game/net/ServicesDataMethod.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace Museum {

using namespace NetServices;

Json Asking::Data() { return ServicesDataMethod::GetDefaultReqData(); }

void Asking::Send(Request row, const Json &data) const {
	LoadPanel::AddPanel("LoadingPanel");
	row.cover = Request::Closes;
	// The whole Asking is copied, since callers often send a temporary that is gone before the
	// answer comes.
	auto answered = [asking = *this, row](const Json &answer) {
		if (answer.IsNull() || !answer.Has("data")) return asking.lost ? asking.lost() : void();
		std::string code = CodeOf(answer);
		// A broken answer counts as lost only if somebody handles that; otherwise it goes on to
		// the refusal below.
		if (code == Codes::Broken && asking.lost) return asking.lost();
		if (row.HasCounted(code))
			return asking.done ? asking.done(Json(answer["data"]).Set("__returnCode__", code)) : void();
		// Without a handler, or when it returns false, the player sees the refusal in the standard
		// dialog.
		if (!asking.refused || !asking.refused(code, answer["data"])) HttpRequest::ShowRefusalAsQuestion(answer);
	};
	HttpRequest{.row = row,
	            .arguments = {data},
	            .callback = answered,
	            .purpose = purpose,
	            .isMoot = isMoot,
	            .isSentAgain = isSentAgain}
	    .Start();
}

void Tell(std::string text) {
	if (auto dialog = Open<SmallHintPanel>())
		dialog->Init_2(Word(Words::Note), std::move(text), Word(Words::OK), "", {});
}

}
