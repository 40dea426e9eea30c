# Leaving through the pause panel after an earlier win must not bring the headline of a victory.
seed 7
set distancereached 2
battle 0 0
run 2
click btnpause
click btnexit
click btnexitokay
until scene "result" 5
expect distancereached == 0
expect faults = 0
