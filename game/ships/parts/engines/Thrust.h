// Thrust is written in tonnes-force; bodies are pushed in kilonewtons.
#pragma once

constexpr double kilonewtonsPerTonneForce = 9.8;
