// How the log reads, in the current language.
#pragma once

#include "game/ships/logbook/LogRecord.h"
#include "game/tools/localisation/TranslationText.h"

class LogText {
public:
    static std::string GetText(const LogRecord& log);
};

class OrbitStateText {
public:
    static TranslationText GetOrbitStateText(OrbitState state);
    static FormattedText InjectOrbitState(const FormattedText& text, OrbitState state);  // fills "%orbitState%"
};
