// What a file tells of itself before the program begins:
//
//   AT_START { Scenes::Register("Gallery", BuildGallery); };
#pragma once

struct AtStart {
    template <class F> AtStart(F tell) { tell(); }
};
#define AT_START const AtStart atStart = []
