#include "engine/frame/Frame.h"

int main() {
    Frame::Run(1 / 60.0);
    return 0;
}
