#pragma once

/// Runs frames. The program's main loop calls Step with the time that has passed; tests and the program without a
/// window call it with a made-up one.
class Engine {
public:
	/// One whole frame but for drawing: answers of workers, input, fixed steps, first-frame steps, per-frame steps,
	/// tasks, late steps, layout, removals.
	static void Step(float seconds);
	/// Ends the whole game: the scene, all tasks, and every Global. The next one may begin in the same process.
	static void End();
};
