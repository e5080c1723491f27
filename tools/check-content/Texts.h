#pragma once

/// The tables of texts: the same keys in every language, with the same placeholders, in the right script and short
/// enough for their place; and every text that the data names stands in them. Reports faults of the content.
void CheckTexts();
