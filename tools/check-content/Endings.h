#pragma once

/// Who waits for the end of an animation is told by a clip: every operation called "...Completed" or "...Ended" of a
/// component is called from its own tree. And what a clip moves is there. Reports faults of the content.
void CheckEndings();
