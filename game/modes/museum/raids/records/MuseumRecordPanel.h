#pragma once

#include "game/modes/museum/raids/records/MuseumRecord.h"
#include "game/ui/dialogs/Dialog.h"

namespace Museum {

/// The fights of a museum: those that its owner began, those that he suffered, and those of his team. The player's own
/// lead to whoever came, also for revenge.
class MuseumRecordPanel : public Dialog<MuseumRecordPanel> {
public:
	void Init(const std::shared_ptr<MuseumRecord> &museumRecord);
	void Created() override;
	void Shown() override;

private:
	using Record = MuseumRecord::Record;
	enum Tag { Intrusion = 1, Defense, Team };

	void OnClickTag(Tag tag);
	void InitContent();
	void AddRecord(const std::shared_ptr<Record> &record);
	void ShowRevenge(const NodeRef &item, const std::shared_ptr<Record> &record, bool hasGoods);
	void OnClickVisitMuseum(const std::shared_ptr<Record> &record);
	void OnClickRevenge(const std::shared_ptr<Record> &record);

	std::shared_ptr<MuseumRecord> museumRecord;
	Tag currentTag = Intrusion;
};

}
