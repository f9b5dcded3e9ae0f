// How high glances stand in the air's tables, from 0 straight down to 1 where the air ends: finest at the horizon (pivotV).
#property float up_horizon 0
#property float up_max 1
#property float pivotV 0.35
#property float horizonConcentration 1.5

float SineAt(float high) {
    float below = 1 - high / pivotV, above = (high - pivotV) / (1 - pivotV);
    return high < pivotV ? up_horizon - (1 + up_horizon) * pow(max(below, 0), horizonConcentration)
                         : up_horizon + (up_max - up_horizon) * pow(max(above, 0), horizonConcentration);
}
