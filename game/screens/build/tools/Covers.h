// Covers of parts in the building bay: when one changes, whatever hangs on its part moves along.
#pragma once

class BuildNode;

namespace Covers {
void Toggle(BuildNode& node);          // to the next one, on all copies of the part; it can be undone
void Show(BuildNode& node, int mode);  // on this part alone, without a record
}
