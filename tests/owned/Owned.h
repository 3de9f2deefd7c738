#pragma once

#include <map>
#include <string>
#include <vector>

class Json;

/// What a player owns, as a save has it: companions with all that was put into them, goods and gear wherever they lie,
/// buildings, artifacts, arcane weapons, talismans, the museum, and what the service has booked for him. Of two moments
/// it tells what came in between.
class Owned {
public:
	/// In a folder that holds a complete save, with the bookings that this save knows of, and with what was paid for
	/// with money and comes as soon as its game is entered.
	static Owned Saved(int folder);
	/// In the game that is being played.
	static Owned Now();
	/// Whether something is still to come that was paid for with money.
	static bool AwaitsOrders();

	/// A number of something, or of what was put into it.
	struct Part {
		std::string kind; ///< "companion", as the lists of Owned.cpp call it
		int type = 0, id = 0;
		std::string code, member; ///< of things that can be told apart; without a member it is their number

		auto operator<=>(const Part &) const = default;
	};
	struct Change {
		Part part;
		double before = 0, after = 0;

		/// "companion 11002 11002_4711 StarLv: 2 -> 1"
		std::string Text() const;
	};
	std::vector<Change> ChangesTo(const Owned &later) const;
	/// The sums of the changes in words, but for the names of single things, which are drawn.
	std::string DifferenceTo(const Owned &later) const;

private:
	void AddOrdered(const std::string &product);
	void AddGame(const std::vector<Json> &files);
	void AddThing(const char *kind, const std::string &path, const Json &thing);
	void AddMember(const Part &part, const Json &value);
	void AddBookings(double until, const std::vector<std::string> &openTokens);

	std::map<Part, double> counts;
};
